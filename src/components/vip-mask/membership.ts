import type { ComputedRef } from 'vue'
import { computed } from 'vue'
import { startQuickLogin } from '@/app/quick-login'
import { userId } from '@/composables/useUser'
import { useVipInfo } from '@/composables/useVipInfo'
import { readStored } from '@/platform'
import { navigateWithQuery } from '@/utils/navigation'

export const membershipOffer = '开通会员可畅享更多会员权益'
export const unknownMembership = '没有查到会员信息，请重试'

/** The text at the end of a list that only members see completely. */
export function usePaywallText(): ComputedRef<string | undefined> {
  const { vipMaskShow, isChecking, isUnknown } = useVipInfo(undefined, false)
  return computed(() => !vipMaskShow.value ? undefined : isChecking.value ? '加载中' : isUnknown.value ? '没有查到会员信息，点击重试' : '开通会员查看更多')
}

/** Users who have signed out, or whose session has expired, may be members, so they sign in again before they get an offer. */
export function signsInFirst(): boolean {
  const hasLeft = !userId() && Boolean(readStored('lastUser'))
  if (hasLeft)
    void startQuickLogin()
  return hasLeft
}

/** Opens the membership page, unless the user has to sign in first. `purchaseChannel` says where the user was before. */
export async function openMembership(purchaseChannel = '看报价'): Promise<void> {
  if (!signsInFirst())
    await navigateWithQuery('/subPackages/mine-package/vip/index', { purchaseChannel })
}
