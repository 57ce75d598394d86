import { ref, shallowRef } from 'vue'
import { couponApi } from '@/api/coupon'
import type { Coupon } from '@/api/records/payments'
import type { ApiResponse } from '@/api/types'
import { whenOutdated } from '@/platform'

export type ChosenCoupon = Pick<Coupon, 'id' | 'amount'>

/**
 * The coupon that lowers an order's price. While the buyer looks at the page, a coupon may expire or be used on another phone:
 * one that the back end no longer offers is deselected. `isFixed` tells that the order has already been placed, with or without a
 * coupon.
 */
export function useCoupons(first?: ChosenCoupon, isFixed: () => boolean = () => false) {
  const coupon = shallowRef(first)
  const coupons = shallowRef<Coupon[]>([])
  /** The chosen coupon was deselected because it has ended, and no other has been chosen since. */
  const hasEnded = ref(false)

  async function load(): Promise<ApiResponse<Coupon[]>> {
    const answer = await couponApi.getList('AVAILABLE')
    if (answer.ok && !isFixed()) {
      coupons.value = answer.data ?? []
      if (coupon.value && !coupons.value.some(({ id }) => String(id) === String(coupon.value!.id)))
        choose(undefined, true)
    }
    return answer
  }

  function choose(chosen: ChosenCoupon | undefined, ended = false) {
    coupon.value = chosen
    hasEnded.value = ended
  }

  whenOutdated(() => coupon.value && !isFixed() && void load())

  return { coupon, coupons, hasEnded, load, choose }
}
