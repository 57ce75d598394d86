import { client } from './client'
import type { KeyAccountPointsSummary } from './records/membership'
import { defineService, get } from './service'

export const keyAccountPointsApi = defineService(client, {
  getSummary: get<void, KeyAccountPointsSummary>('/buyer/key-account/points/summary'),

  // The back end answers these too; no page asks for them yet.
  getLedgers: get<void>('/buyer/key-account/points/ledgers'),
})
