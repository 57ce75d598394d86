import { client } from './client'
import type { ContactGroup } from './records/contacts'
import { defineService, get } from './service'

export const coalManagerApi = defineService(client, {
  selectList: get<void>('/coal_manager/select_list'),
  selectList2: get<void, ContactGroup>('/coal_manager/select_list2'),
})
