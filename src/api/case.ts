import { client } from './client'
import { defineService, page } from './service'

export const caseApi = defineService(client, {
  getCaseList: page('/case/get_case_list'),
})
