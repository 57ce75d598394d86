import { client } from './client'
import type { KeyAccountPointsSummary } from './records/membership'
import { defineService, get } from './service'

export const keyAccountPointsApi = defineService(client, {
  getSummary: get<void, KeyAccountPointsSummary>('/buyer/key-account/points/summary'),
  getLedgers: get<void>('/buyer/key-account/points/ledgers'),
})
