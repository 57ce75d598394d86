/*
 * Types for a message centre, whose groups hold messages and unread counts, and for feedback as it
 * is sent and as it comes back with a reply.
 */
import type { Id } from '../types'

export interface MessageCentre {
  unreadTotal: number
  todayReminder?: { reminderText: string; quotationType?: string } | null
  groups: MessageGroup[]
}

export interface MessageGroup {
  groupType: 'SERVICE' | 'FUND'
  groupName: string
  total: number
  unread: number
  list: Message[]
}

export interface Message {
  id: Id
  msgType: string
  title: string
  content?: string
  /** In yuan. */
  amount?: number | null
  occurredAt: string | number
  unread: boolean
  /**
   * Optional independently of `jumpId`, so check both before using the id.
   */
  jumpType?: 'FEEDBACK' | 'REFUND'
  jumpId?: Id
  groupType: 'SERVICE' | 'FUND'
}

export interface FeedbackRecord {
  id: Id
  content?: string
  create_time: string
  user_name?: string
  /** Media paths, joined by ",". */
  feedback_picture?: string
  feedback_video?: string
  reply_time?: string
  reply_content?: string
  /** Somebody phoned the user. */
  follow_up_flag?: boolean | number
  /** The user has read the reply. */
  user_read_flag?: boolean | number
}

export interface NewFeedback {
  content: string
  user_id?: Id
  user_name?: string
  phone?: string
  /**
   * Required here, unlike in `FeedbackRecord`: feedback without media must still pass a text for
   * both fields.
   */
  feedback_video: string
  feedback_picture: string
}
