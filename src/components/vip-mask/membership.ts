import { navigateWithQuery } from '@/utils/navigation'

export const membershipOffer = '开通会员可畅享更多会员权益'

/** The channel tells where the buyer of a membership came from. */
export const openMembership = (purchaseChannel = '看报价'): Promise<boolean> =>
  navigateWithQuery('/subPackages/mine-package/vip/index', { purchaseChannel })
