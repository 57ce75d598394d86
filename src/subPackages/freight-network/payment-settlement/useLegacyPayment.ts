import { freightNetworkApi } from '@/api/freight-network'
import type { SettlementWaybill } from '@/api/records/freight-network'
import type { Id } from '@/api/types'
import { transportOrderApi } from '@/api/transport-order'
import type { Call } from '@/composables/useSending'
import { useSending } from '@/composables/useSending'
import { unwrapOkData } from '@/utils/request-guards'

/** Trips of the older channel are paid from the company's funds account, with its password. */
export function useLegacyPayment() {
  const isAt = (...states: string[]) => async (trips: readonly { id: Id }[]) => {
    const found = await Promise.all(trips.map(async ({ id }) => unwrapOkData(await transportOrderApi.getTransportTrafficV2({ id }))))
    return found.every(({ pay_status_transport }) => states.includes(pay_status_transport ?? ''))
  }

  const pay = useSending({
    send: (trips: { id: Id; traffic_order_num?: string }[], { secret }: Call<string>) =>
      freightNetworkApi.trafficPay(trips.map(trip => ({ ...trip, pay_pwd: secret }))),
    look: isAt('支付中', '支付成功'),
    done: '支付成功',
    keepAs: 'freight payment',
  })

  const apply = useSending({ send: freightNetworkApi.trafficPayApply, look: isAt('审核中', '待支付') })

  return {
    pay: (trips: readonly SettlementWaybill[], password: string) => pay(trips.map(({ id, traffic_order_num }) => ({ id, traffic_order_num })), password),
    /** Asks the platform to look at them. */
    apply: (trips: readonly SettlementWaybill[]) => apply(trips.map(({ id }) => ({ id }))),
  }
}
