import { ref } from 'vue'
import { freightNetworkApi } from '@/api/freight-network'
import type { SettlementWaybill } from '@/api/records/freight-network'
import type { Id } from '@/api/types'
import { sumRow } from '@/blocks/records/detail-rows/detail-rows'
import { UnansweredError } from '@/composables/sending'
import { confirmChanges } from '@/composables/useChangeConfirmation'
import { useChanging } from '@/composables/useChanging'
import { companyId } from '@/composables/useUser'
import { RefusalError } from '@/platform/errors'
import { unwrapOkList } from '@/utils/request-guards'

type Trip = Pick<SettlementWaybill, 'id' | 'traffic_order_num'>
/** Trips of one freight order, whose id is `cargo`. */
interface Payload { cargo: Id; trips: readonly Trip[] }

/** The trips of a freight order that have one of these statuses now, by id. One request per status is enough for all trips. */
async function readAt(cargo: Id, states: readonly string[]): Promise<Map<string, SettlementWaybill>> {
  const orgId = companyId()
  const groups = await Promise.all(states.map(async status => unwrapOkList(await freightNetworkApi.getSettlementGroups({ transportOrderId: cargo, orgId, status }))))
  return new Map(groups.flat().flatMap(({ transportTrafficList = [] }) => transportTrafficList).map(trip => [String(trip.id), trip]))
}

const isAt = (...states: string[]) => async ({ cargo, trips }: Payload) => {
  const found = await readAt(cargo, states)
  return trips.every(({ id }) => found.has(String(id)))
}

const freightOf = ({ traffic_order_num, vehicle_plate_num = '', settlement_transport_price }: SettlementWaybill) =>
  sumRow(`${vehicle_plate_num} ${traffic_order_num ?? ''}`, settlement_transport_price)

/** The app shows the message of this error. Users who have left the page have been told instead that nothing was sent. */
const refuse = (text: string): never => {
  throw new RefusalError(text)
}

/**
 * Only what the user has seen is paid or submitted. If the platform has corrected a weight, the user has to confirm the new
 * freight first; if a colleague was quicker, this fails.
 */
const confirmFreight = (cargo: Id, shown: readonly SettlementWaybill[], states: readonly string[]) => confirmChanges(shown.map(freightOf), async () => {
  const now = await readAt(cargo, states).catch(() => refuse('获取运单明细失败，请刷新重试'))
  const trips = shown.map(({ id }) => now.get(String(id)) ?? refuse('运单状态已变化，请刷新后重试'))
  return trips.map(freightOf)
})

/** Pays trips of the older channel from the company's funds account, with its password, or submits them for review. */
export function useLegacyPayment(openCargo?: Id) {
  const payload = (trips: readonly SettlementWaybill[]): Payload =>
    ({ cargo: openCargo ?? trips[0]!.transport_order_id!, trips: trips.map(({ id, traffic_order_num }) => ({ id, traffic_order_num })) })

  const pay = useChanging({
    confirmChanges: ({ cargo }, { shown }) => confirmFreight(cargo, shown, ['待支付', '支付失败']),
    send: ({ trips }: Payload, { password }: { shown: readonly SettlementWaybill[]; password: string }) =>
      freightNetworkApi.trafficPay(trips.map(trip => ({ ...trip, pay_pwd: password }))),
    verify: isAt('支付中', '支付成功'),
    done: '支付成功',
    failureText: '支付失败',
    unclear: '网络异常，请在列表核实支付结果，勿重复支付',
    keepAs: 'freight payment',
  })

  /** Warning after a payment without a response. It stays, since the error of a later request would replace a toast. */
  const paymentWarning = ref('')

  const apply = useChanging({
    confirmChanges: ({ cargo }, shown) => confirmFreight(cargo, shown, ['待签收', '审核失败']),
    send: ({ trips }: Payload, _shown: readonly SettlementWaybill[]) => freightNetworkApi.trafficPayApply(trips.map(({ id }) => ({ id }))),
    verify: isAt('审核中', '待支付'),
    failureText: '提交失败',
  })

  return {
    paymentWarning,
    async pay(shown: readonly SettlementWaybill[], password: string) {
      paymentWarning.value = ''
      try {
        return await pay(payload(shown), { shown, password })
      }
      catch (error) {
        if (error instanceof UnansweredError)
          paymentWarning.value = error.message
        throw error
      }
    },
    /** Submits trips for review by the platform. */
    apply: (shown: readonly SettlementWaybill[]) => apply(payload(shown), shown),
  }
}
