import { communityApi } from '@/api/community'
import type { FollowTarget } from '@/api/records/community'
import { useRemoteToggle } from '@/composables/useRemoteToggle'
import { unwrapOkData } from '@/utils/request-guards'

/** Follows or unfollows a member of the community. */
export const useMemberFollow = () => useRemoteToggle<FollowTarget>({
  on: communityApi.addFocusOn,
  off: communityApi.cancelFocusOn,
  isOn: async ({ attention_user_id: user_id, attention_company_id: user_company_id }) =>
    unwrapOkData(await communityApi.getFocusOn({ user_id, user_company_id })).pay_attention_to_state === '已关注',
  texts: ['关注成功', '已取消关注'],
  key: ({ attention_user_id, attention_company_id }) => `${attention_user_id} ${attention_company_id}`,
})
