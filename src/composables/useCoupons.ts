import { ref, shallowRef } from 'vue'
import { couponApi } from '@/api/coupon'
import type { Coupon } from '@/api/records/payments'
import type { ApiResponse } from '@/api/types'
import { whenOutdated } from '@/platform'

export type ChosenCoupon = Pick<Coupon, 'id' | 'amount'>

/**
 * The coupon that lowers an order's price. Coupons end, and are used on other phones, while the buyer looks: one that the
 * back end no longer offers is let go. `isFixed` says that the order stands already, with whatever it has.
 */
export function useCoupons(first?: ChosenCoupon, isFixed: () => boolean = () => false) {
  const coupon = shallowRef(first)
  const coupons = shallowRef<Coupon[]>([])
  /** The chosen one was let go, and no other chosen since. */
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
