import { client } from './client'
import type { Evaluation } from './records/evaluations'
import { defineService, page, post } from './service'

export const evaluateApi = defineService(client, {
  getEffectiveEvaluateBuyerPage: page<Evaluation>('/evaluate/get_effective_evaluate_buyer_page'),

  // The back end answers these too; no page asks for them yet.
  countAllEvaluateBuyer: post('/evaluate/count_all_evaluate_buyer'),
})
