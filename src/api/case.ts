import { client } from './client'
import { defineService, post } from './service'

export const caseApi = defineService(client, {
  getCaseList: post('/case/get_case_list'),
})
