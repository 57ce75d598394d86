import type { Id } from '../types'
import type { GoodsItem } from './goods'

/** What a buyer says about a delivery. */
export interface Evaluation {
  id: Id
  /** The ids of the delivery's bill, and of its order. */
  goods_detailed_order_id: Id
  goods_order_id?: Id
  goods_id: Id
  goods_show_name: string
  seller_org_id?: Id
  buyer_org: string
  buyer_org_id?: Id
  buyer_id?: Id
  /** Stars; 0 when not rated. */
  goods_quality_degree: number
  service_attitude_degree: number
  description_degree: number
  evaluate_comment?: string
  /** Media paths, joined by ",". */
  evaluation_images?: string
  evaluation_video?: string
  create_time: string | number
  goods?: Partial<GoodsItem>
  product_type?: string
  mine_factory_id?: Id
}

type Judgement = Pick<Evaluation, 'goods_show_name' | 'goods_quality_degree' | 'service_attitude_degree' | 'description_degree' | 'evaluate_comment' | 'evaluation_images' | 'evaluation_video'>

export type NewEvaluation = Judgement & Pick<Evaluation, 'goods_detailed_order_id' | 'goods_id' | 'seller_org_id' | 'buyer_org_id' | 'buyer_id'> & { buyer_org?: string }

export type ChangedEvaluation = Judgement & { id: Id }
