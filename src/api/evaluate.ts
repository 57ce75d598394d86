import { client } from './client'
import type { Evaluation } from './records/evaluations'
import { defineService, page, post } from './service'

export const evaluateApi = defineService(client, {
  getEffectiveEvaluateBuyerPage: page<Evaluation>('/evaluate/get_effective_evaluate_buyer_page'),

  // Operations that no page uses yet. The sample back end may lack them.
  countAllEvaluateBuyer: post('/evaluate/count_all_evaluate_buyer'),
})
