import { client } from './client'
import { defineService, get } from './service'

export const coalManagerApi = defineService(client, {
  selectList: get<void>('/coal_manager/select_list'),
  selectList2: get<void>('/coal_manager/select_list2'),
})
