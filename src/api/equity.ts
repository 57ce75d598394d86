import { client } from './client'
import { defineService, postEmpty } from './service'

export const equityApi = defineService(client, {
  getEquityListAll: postEmpty('/equity/get_equity_list_all'),
})
