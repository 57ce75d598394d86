import type { ComputedRef } from 'vue'
import { computed } from 'vue'
import { startQuickLogin } from '@/app/quick-login'
import { userId } from '@/composables/useUser'
import { useVipInfo } from '@/composables/useVipInfo'
import { readStored } from '@/platform'
import { navigateWithQuery } from '@/utils/navigation'

export const membershipOffer = '开通会员可畅享更多会员权益'
export const unknownMembership = '没有查到会员信息，请重试'

/** What stands below a list of which only members see more than the beginning. */
export function useMemberEnd(): ComputedRef<string | undefined> {
  const { vipMaskShow, isChecking, isUnknown } = useVipInfo(undefined, false)
  return computed(() => !vipMaskShow.value ? undefined : isChecking.value ? '加载中' : isUnknown.value ? '没有查到会员信息，点击重试' : '开通会员查看更多')
}

/** Whose session has ended may be a member: before anything is offered, they sign in again. */
export function signsInFirst(): boolean {
  const hasLeft = !userId() && Boolean(readStored('lastUser'))
  if (hasLeft)
    void startQuickLogin()
  return hasLeft
}

/** The channel tells where the buyer of a membership came from. */
export async function openMembership(purchaseChannel = '看报价'): Promise<void> {
  if (!signsInFirst())
    await navigateWithQuery('/subPackages/mine-package/vip/index', { purchaseChannel })
}
