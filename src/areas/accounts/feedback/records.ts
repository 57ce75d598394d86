/*
 * Derives from a feedback record what the user is told about it: its status, its outcome and
 * whether a reply is unread. A written reply takes precedence over a phone call.
 */
import type { FeedbackRecord } from '@/api/records/messages'

export const isReplied = ({ reply_time }: FeedbackRecord): boolean => Boolean(reply_time)
/** Customer service has called the user instead of writing a reply. */
export const isAnsweredByPhone = (record: FeedbackRecord): boolean => !isReplied(record) && Boolean(record.follow_up_flag)
export const statusOf = (record: FeedbackRecord): string => isReplied(record) || isAnsweredByPhone(record) ? '已处理' : '处理中'
export const hasNewReply = (record: FeedbackRecord): boolean => isReplied(record) && !record.user_read_flag

/** "2026-12-31 08:30" */
export const timeText = (time = ''): string => time.replace('T', ' ').slice(0, 16)

/**
 * Gives the date of a reply without its year: "2026-12-31T08:30:00" becomes "12-31 已回复".
 */
export function outcomeOf(record: FeedbackRecord): string {
  if (isReplied(record))
    return `${timeText(record.reply_time).slice(5, 10)} 已回复`
  return isAnsweredByPhone(record) ? '已电话联系' : '等待回复'
}
