import { client } from './client'
import type { KeyAccountPointsSummary } from './records/membership'
import { defineService, get } from './service'

export const keyAccountPointsApi = defineService(client, {
  getSummary: get<void, KeyAccountPointsSummary>('/buyer/key-account/points/summary'),

  // Operations that no page uses yet. The sample back end may lack them.
  getLedgers: get<void>('/buyer/key-account/points/ledgers'),
})
