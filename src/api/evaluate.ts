import { client } from './client'
import { defineService, page, post } from './service'

export const evaluateApi = defineService(client, {
  getEffectiveEvaluateBuyerPage: page('/evaluate/get_effective_evaluate_buyer_page'),
  countAllEvaluateBuyer: post('/evaluate/count_all_evaluate_buyer'),
})
