import type { VipOrder, VipPlanCode, VipPlanOption } from '@/api/records/membership'
import type { Id } from '@/api/types'
import { navigateWithQuery } from '../navigation'

/**
 * How a membership is bought. Three pages lie above each other, and the lower ones hear what happened above:
 *
 *   plans                  the user confirms one                 vip:confirmEnter, with its code
 *     └ checkout           the back end holds a pending order    vip:orderCreated
 *         └ cashier        the back end has the money            isVipRefresh
 *
 *   pending order          goes on to the cashier, is cancelled, or ends after a day: vip:canceled
 *   paid order             may be given back for seven days
 *
 * Whoever comes back from the checkout without an order is asked once more.
 */
declare module '@/platform/events' {
  interface AppEvents {
    /** Carries the plan's code; nothing when a pending order goes on. */
    'vip:confirmEnter': VipPlanCode | undefined
    'vip:orderCreated': void
    'vip:canceled': void
    /** Rights may have changed: money has arrived, or the user comes back from the cashier. */
    'isVipRefresh': void
  }
}

/** What the checkout is opened with. */
export interface MemberOrderRequest {
  type: 'vip' | 'traffic-vip'
  selectedOption?: VipPlanOption
  /** The order that still waits for its money. */
  buyerVipOrder?: VipOrder | null
}

export const openMemberCheckout = (request: MemberOrderRequest): Promise<boolean> =>
  navigateWithQuery('/subPackages/package-three/add-member-order/add-member-order', { data: request })

/** What the cashier is opened with. Any other type is a sale order. */
export interface CashierRequest {
  type?: 'certified' | 'vip' | 'traffic-vip'
  id: Id
  /** In yuan, to be shown. What is paid is for the back end to say. */
  price?: number | string
  membership_plan_code?: VipPlanCode
}

let latest: CashierRequest | undefined

export function openCashier(request: CashierRequest): Promise<boolean> {
  latest = request
  return navigateWithQuery('/subPackages/mine-package/cashier-desk/cashier-desk', { data: request })
}

/** With which the app itself opened the cashier; a link may name any price. */
export const knownPrice = (id: unknown) => latest && String(latest.id) === String(id) ? latest.price : undefined
