import { client } from './client'
import type { EquityItem } from './records/guides'
import { defineService, postEmpty } from './service'

export const equityApi = defineService(client, {
  getEquityListAll: postEmpty<EquityItem[]>('/equity/get_equity_list_all'),
})
