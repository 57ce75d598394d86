import { ref } from 'vue'
import { freightNetworkApi } from '@/api/freight-network'
import type { SettlementWaybill } from '@/api/records/freight-network'
import type { Id } from '@/api/types'
import { transportOrderApi } from '@/api/transport-order'
import { UnansweredError } from '@/composables/sending'
import { useChanging } from '@/composables/useChanging'
import { toastAndStop } from '@/platform'
import { unwrapOkData } from '@/utils/request-guards'

const readTrips = (trips: readonly { id: Id }[]) =>
  Promise.all(trips.map(async ({ id }) => unwrapOkData(await transportOrderApi.getTransportTrafficV2({ id }))))

const isAt = (...states: string[]) => async (trips: readonly { id: Id }[]) =>
  (await readTrips(trips)).every(({ pay_status_transport }) => states.includes(pay_status_transport ?? ''))

const freightOf = ({ settlement_transport_price }: SettlementWaybill) => Number(settlement_transport_price)

/** The platform corrects weights, and somebody else may pay, while the password is typed: nothing is taken but what was shown. */
async function requireUnchanged(shown: readonly SettlementWaybill[]): Promise<void> {
  const trips = await readTrips(shown).catch(() => toastAndStop('获取运单明细失败，请刷新重试'))
  if (trips.some((trip, i) => freightOf(trip) !== freightOf(shown[i]!)))
    toastAndStop('运费有变化，请核对后再支付')
  if (!trips.every(({ pay_status_transport }) => ['待支付', '支付失败'].includes(pay_status_transport ?? '')))
    toastAndStop('运单状态已变化，请刷新后重试')
}

/** Trips of the older channel are paid from the company's funds account, with its password. */
export function useLegacyPayment() {
  const pay = useChanging({
    async send(trips: { id: Id; traffic_order_num?: string }[], { shown, password }: { shown: readonly SettlementWaybill[]; password: string }) {
      await requireUnchanged(shown)
      return freightNetworkApi.trafficPay(trips.map(trip => ({ ...trip, pay_pwd: password })))
    },
    look: isAt('支付中', '支付成功'),
    done: '支付成功',
    unclear: '网络异常，请在列表核实支付结果，勿重复支付',
    keepAs: 'freight payment',
  })

  /** Stays on the page, where the next reading may fail too and say so. */
  const doubt = ref('')

  const apply = useChanging({ send: freightNetworkApi.trafficPayApply, look: isAt('审核中', '待支付') })

  return {
    doubt,
    async pay(shown: readonly SettlementWaybill[], password: string) {
      doubt.value = ''
      try {
        return await pay(shown.map(({ id, traffic_order_num }) => ({ id, traffic_order_num })), { shown, password })
      }
      catch (error) {
        if (error instanceof UnansweredError)
          doubt.value = error.message
        throw error
      }
    },
    /** Asks the platform to look at them. */
    apply: (trips: readonly SettlementWaybill[]) => apply(trips.map(({ id }) => ({ id }))),
  }
}
