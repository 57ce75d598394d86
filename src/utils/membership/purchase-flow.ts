import type { VipOrder, VipPlanCode, VipPlanOption } from '@/api/records/membership'
import type { Id } from '@/api/types'
import { navigateWithQuery } from '../navigation'

/**
 * How a membership is bought, from page to page, and the app events that report it:
 *
 *   plans                  the user confirms one                 vip:confirmEnter, with its code
 *     └ checkout           the back end holds a pending order    vip:orderCreated
 *         └ cashier        the back end has the money            isVipRefresh
 *
 *   pending order          goes on to the cashier, is cancelled, or ends after a day: vip:canceled
 *   paid order             can be refunded for seven days
 *
 * Users who come back from the checkout of the one-year plan without an order may get another offer.
 */
declare module '@/platform/events' {
  interface AppEvents {
    /** Passes the plan's code; undefined when a pending order is continued. */
    'vip:confirmEnter': VipPlanCode | undefined
    'vip:orderCreated': void
    'vip:canceled': void
    /** The membership may have changed, for instance by a payment, a refund or a gift card. */
    'isVipRefresh': void
  }
}

/** The parameters of the checkout page. */
export interface MemberOrderRequest {
  type: 'vip' | 'traffic-vip'
  selectedOption?: VipPlanOption
  /** A pending order that is to be paid. */
  buyerVipOrder?: VipOrder | null
}

export const openMemberCheckout = (request: MemberOrderRequest): Promise<boolean> =>
  navigateWithQuery('/subPackages/package-three/add-member-order/add-member-order', { data: request })

/** The parameters of the cashier page. Without a type it is for a sale order. */
export interface CashierRequest {
  type?: 'certified' | 'vip' | 'traffic-vip'
  id: Id
  /** In yuan, only to be shown: the back end determines what is paid. */
  price?: number | string
  membership_plan_code?: VipPlanCode
}

let latest: CashierRequest | undefined

export function openCashier(request: CashierRequest): Promise<boolean> {
  latest = request
  return navigateWithQuery('/subPackages/mine-package/cashier-desk/cashier-desk', { data: request })
}

/** The price with which the app itself opened the cashier. A link could contain any price. */
export const knownPrice = (id: unknown) => latest && String(latest.id) === String(id) ? latest.price : undefined
