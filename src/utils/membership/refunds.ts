import type { RefundableVipOrders, VipPlanCode } from '@/api/records/membership'
import type { Id } from '@/api/types'

/** 1 is the membership for quotations, 2 that for live traffic. */
export type MembershipTab = 1 | 2

/** Instead of the full record, the back end may send only the ids, as an array or by the number of the tab. */
export type RefundableData = RefundableVipOrders | Id[] | Record<string, Id> | null | undefined

/** The order of the last seven days that can be refunded, and its plan if the back end sends that. */
export function refundableOrder(data: RefundableData, tab: MembershipTab): { id?: Id; planCode?: VipPlanCode } {
  if (Array.isArray(data))
    return { id: data[tab - 1] }
  const { quotation_card, quotation_card_plan_code, traffic_card, traffic_card_plan_code, ...byTab } = (data ?? {}) as RefundableVipOrders & Record<string, Id>
  return tab === 1
    ? { id: byTab[tab] || quotation_card, planCode: quotation_card_plan_code }
    : { id: byTab[tab] || traffic_card, planCode: traffic_card_plan_code }
}
