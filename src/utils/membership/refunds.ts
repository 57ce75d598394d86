import type { RefundableVipOrders, VipPlanCode } from '@/api/records/membership'
import type { Id } from '@/api/types'

/** 1 is the membership for quotations, 2 that for live traffic. */
export type MembershipTab = 1 | 2

/** Besides its own record the back end may send the ids alone, in a list or by the tab's number. */
export type RefundableData = RefundableVipOrders | Id[] | Record<string, Id> | null | undefined

/** The order of the last seven days that can be given back, and its plan where the back end tells it. */
export function refundableOrder(data: RefundableData, tab: MembershipTab): { id?: Id; planCode?: VipPlanCode } {
  if (Array.isArray(data))
    return { id: data[tab - 1] }
  const { quotation_card, quotation_card_plan_code, traffic_card, traffic_card_plan_code, ...byTab } = (data ?? {}) as RefundableVipOrders & Record<string, Id>
  return tab === 1
    ? { id: byTab[tab] || quotation_card, planCode: quotation_card_plan_code }
    : { id: byTab[tab] || traffic_card, planCode: traffic_card_plan_code }
}
