import { buyerUserApi } from '@/api/buyer-user'
import type { NewFeedback } from '@/api/records/messages'
import { readStored } from '@/platform'
import { pageRows } from '@/utils/page-rows'
import { useCreating } from './useCreating'

type Written = Pick<NewFeedback, 'content' | 'feedback_picture' | 'feedback_video'>

/** Sends feedback to the platform. The reply appears in the list of the user's feedback. */
export const useFeedback = () => useCreating({
  send(feedback: Written) {
    const { id: user_id, name: user_name, phone } = readStored('userInfo') ?? {}
    return buyerUserApi.addFeedback({ ...feedback, user_id, user_name, phone })
  },
  newest: () => pageRows(buyerUserApi.getMyFeedbackList({ page: 1, size: 10 })),
  keepAs: 'feedback',
  again: last => `您上次的反馈“${last.content}”已经提交成功。\n还要再提交现在填写的吗？`,
})
