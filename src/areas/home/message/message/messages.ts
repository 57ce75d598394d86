import { textOrDash } from '@/utils/text'

/** The messages of one kind, as the message page shows them. */
export interface MessageGroup<Message extends { unread: boolean } = { unread: boolean }> {
  list?: Message[]
  total: number
  unread: number
}

const readOnesShown = 2

/** A collapsed group shows all unread messages and up to two read ones. */
export function visibleGroupMessages<Message extends { unread: boolean }>({ list = [] }: MessageGroup<Message>, expanded: boolean): Message[] {
  if (expanded)
    return list
  return [...list.filter(message => message.unread), ...list.filter(message => !message.unread).slice(0, readOnesShown)]
}

export const hasCollapsedMessages = (group: MessageGroup): boolean => visibleGroupMessages(group, false).length < (group.list?.length ?? 0)

export function messageGroupSummary({ list = [], total, unread = list.filter(message => message.unread).length }: MessageGroup): string {
  return textOrDash`共 ${total} 条 · ${unread > 0 ? `${unread} 条未读` : '无未读'}`
}

export const hasAnyGroupMessages = (messages?: { groups?: readonly { list?: readonly unknown[] }[] }): boolean =>
  Boolean(messages?.groups?.some(group => group.list?.length))

export const feedbackTypeLabel = (type: string): string => type === 'SERVICE' ? '反馈' : '退款'
