import { client } from './client'
import { defineService, get, post, postEmpty } from './service'
import type { PageQuery, PageResult } from './types'

export const messageApi = defineService(client, {
  getMessagePage: client => (query: PageQuery = { page: 1, size: 20 }): Promise<PageResult> => client.post('/message/page', query),
  readMessage: post('/message/read'),
  readAllMessage: postEmpty('/message/read_all'),
  getUnreadCount: get<void>('/message/unread_count'),
})
