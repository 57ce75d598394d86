import { reactive, ref } from 'vue'
import { agentApi } from '@/api/agent'
import type { AgentFeedback } from '@/api/agent'
import { toast } from '@/platform'
import type { AgentMessage } from './messages'

export type Reason = NonNullable<AgentFeedback['reasonCode']>

const needsReason = (score: number) => score <= 3

/** Rates an answer with stars. For a low rating, the user is first asked what was wrong. */
export function useRating(save: () => void) {
  const isSubmitting = ref(false)
  /** The answer that the dialog asks about, with the user's input. Without an answer the dialog is closed. */
  const complaint = reactive({ answer: undefined as AgentMessage | undefined, score: 0, reason: '' as Reason | '', comment: '' })

  function close() {
    if (!isSubmitting.value)
      Object.assign(complaint, { answer: undefined, score: 0, reason: '', comment: '' })
  }

  async function submit(answer: AgentMessage, feedback: AgentFeedback) {
    if (!answer.answerId || isSubmitting.value)
      return
    const before = answer.feedbackScore
    answer.feedbackScore = feedback.score
    isSubmitting.value = true
    try {
      await agentApi.submitFeedback(answer.answerId, feedback)
      save()
      isSubmitting.value = false
      close()
      toast('感谢您的评价')
    }
    catch (error) {
      answer.feedbackScore = before
      toast(error instanceof Error && error.message || '评分提交失败，请稍后重试')
    }
    finally {
      isSubmitting.value = false
    }
  }

  function rate(answer: AgentMessage, score: number) {
    if (!answer.answerId || score === answer.feedbackScore || isSubmitting.value)
      return
    if (needsReason(score))
      Object.assign(complaint, { answer, score, reason: '', comment: '' })
    else
      void submit(answer, { score })
  }

  function complain() {
    const { answer, score, reason, comment } = complaint
    if (!answer || isSubmitting.value)
      return
    if (!reason)
      return toast('请选择问题原因')
    void submit(answer, { score, reasonCode: reason, comment: comment.trim() || undefined })
  }

  return { complaint, isSubmitting, rate, complain, close }
}
