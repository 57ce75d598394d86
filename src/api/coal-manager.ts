/*
 * Fetches coal managers through the shared client, as a plain list or as a `ContactGroup`, without
 * parameters.
 */
import { client } from './client'
import type { CoalManagerItem, ContactGroup } from './records/contacts'
import { defineService, get } from './service'

export const coalManagerApi = defineService(client, {
  selectList: get<void, CoalManagerItem[]>('/coal_manager/select_list'),
  selectList2: get<void, ContactGroup>('/coal_manager/select_list2'),
})
