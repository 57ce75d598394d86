import { shallowReactive } from 'vue'
import { evaluateApi } from '@/api/evaluate'
import { goodsApi } from '@/api/goods'
import { laboratoryApi } from '@/api/laboratory'
import { newestFirst } from '@/api/query'
import type { Evaluation } from '@/api/records/evaluations'
import type { GoodsItem, GoodsPriceAdjustment, LaboratoryReport } from '@/api/records/goods'
import { userId } from '@/composables/useUser'

/** Additional information, loaded after the goods themselves. */
export interface GoodsExtras {
  evaluationCount: number
  latestEvaluation?: Evaluation
  similarGoods: GoodsItem[]
  labReport?: LaboratoryReport
  labTime?: string
  priceAdjustments: GoodsPriceAdjustment[]
}

type Part = (goods: GoodsItem) => Promise<Partial<GoodsExtras> | undefined | false>

const evaluations: Part = async ({ id, mine_factory_id, product_type }) => {
  if (!product_type || !userId())
    return
  const { count, results } = await evaluateApi.getEffectiveEvaluateBuyerPage({
    page: 1,
    size: 1,
    param: [{ field: 'mine_factory_id', value: mine_factory_id }, { field: 'product_type', value: product_type }, { field: 'goods_id', value: id }],
    sort: newestFirst,
  })
  return { evaluationCount: count ?? 0, ...results?.[0] && { latestEvaluation: results[0] } }
}

const similarGoods: Part = async ({ id }) => {
  const answer = await goodsApi.getSimilarSellerGoods({ id }).catch(() => undefined)
  return { similarGoods: answer?.ok && answer.data || [] }
}

const laboratory: Part = async ({ product_id }) => {
  const { ok, data } = product_id ? await laboratoryApi.getLaboratoryByProductId({ id: product_id }) : {}
  const report = data?.platformLaboratoryreport?.[0]
  return ok && data && { labTime: data.laboratory_time, ...report && { labReport: report } }
}

const priceAdjustments: Part = async ({ id, product_id }) => {
  const { ok, data } = product_id ? await goodsApi.getGoodsExecuteHistory({ goods_id: id }) : {}
  return ok && data && { priceAdjustments: data }
}

const parts = [evaluations, similarGoods, laboratory, priceAdjustments]

/** Each part loads on its own. If one fails, its old content stays, except for similar goods, which are then hidden. */
export function useGoodsExtras() {
  const extras = shallowReactive<GoodsExtras>({ evaluationCount: 0, similarGoods: [], priceAdjustments: [] })
  const load = (goods: GoodsItem) => Promise.all(parts.map(async (read) => {
    Object.assign(extras, await read(goods).catch(error => console.warn('Missing beside the goods', error)))
  }))
  return { extras, load }
}
