/*
 * Offers the paged list of compensation cases through the shared client.
 */
import { client } from './client'
import type { CompensationCase } from './records/guides'
import { defineService, page } from './service'

export const caseApi = defineService(client, {
  getCaseList: page<CompensationCase>('/case/get_case_list'),
})
