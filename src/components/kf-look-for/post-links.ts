import type { Post } from '@/api/records/community'
import type { UserInfo } from '@/api/records/user'
import { navigateWithQuery } from '@/utils/navigation'

/** The details of a member that are passed to the member's page. They have the field names of a post. */
export type MemberSummary = Pick<Post, 'user_id'> & Partial<Pick<Post, 'user_name' | 'user_portrait' | 'vip_company' | 'company_type' | 'company_name' | 'im_buyer_company_id' | 'self_support'>>

export const memberQuery = (member: MemberSummary) => ({
  userId: member.user_id,
  userName: member.user_name ?? '',
  userImg: member.user_portrait ?? '',
  vip_company: member.vip_company ?? '',
  company_type: member.company_type ?? '',
  company_name: member.company_name ?? '',
  user_company_id: member.im_buyer_company_id ?? '',
  self_support: member.self_support ?? '',
})

/** The signed-in user, as others see them. */
export function ownSummary({ id, name, head_pic, buyerCompany, imBuyerCompanyVip }: UserInfo): MemberSummary {
  const certification = imBuyerCompanyVip || undefined
  return {
    user_id: id,
    user_name: name,
    user_portrait: head_pic,
    company_name: buyerCompany?.company_name,
    im_buyer_company_id: buyerCompany?.id,
    self_support: buyerCompany?.self_support,
    vip_company: certification?.status === '已付款' ? '已认证' : buyerCompany?.vip_company,
    company_type: certification?.company_type,
  }
}

export const openMember = (member: MemberSummary): Promise<boolean> =>
  navigateWithQuery('/pages/look-for-user/look-for-user', memberQuery(member))

/** Opens the post, or the form for editing it if it was rejected. Users see rejected posts only among their own. */
export function openPost({ id, user_id, ai_audit, states }: Post, more: { pinLun?: 1 } = {}): Promise<boolean> {
  // A post can't be edited while it is under review.
  return ai_audit === '通过' || states === '审核中'
    ? navigateWithQuery('/pages/look-for-details/look-for-details', { id, userId: user_id, ...more })
    : navigateWithQuery('/pages/fabu/fabu', { id, user_id })
}
