/*
 * Reads the message centre page by page, marks one message or all of them as read, and gets the
 * unread count.
 */
import { client } from './client'
import type { Message, MessageCentre } from './records/messages'
import { defineService, get, post, postEmpty } from './service'
import type { ApiResponse, PageQuery } from './types'

export const messageApi = defineService(client, {
  // The default replaces a missing query as a whole. A query that is passed goes out as it is, so
  // `{ page: 2, size: 50 }` gets no values from the default.
  getMessagePage: client => (query: PageQuery = { page: 1, size: 20 }): Promise<ApiResponse<MessageCentre>> => client.post('/message/page', query),
  readMessage: post<Pick<Message, 'id' | 'msgType'>>('/message/read'),
  readAllMessage: postEmpty('/message/read_all'),
  getUnreadCount: get<void, number>('/message/unread_count'),
})
