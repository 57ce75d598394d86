import { client } from './client'
import { defineService, get } from './service'

export const keyAccountPointsApi = defineService(client, {
  getSummary: get<void>('/buyer/key-account/points/summary'),
  getLedgers: get<void>('/buyer/key-account/points/ledgers'),
})
