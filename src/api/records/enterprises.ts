import type { Id } from '../types'

/** A coal enterprise that has its own page in the app. */
export interface EnterpriseQuotation {
  id: Id
  enterprise_name: string
  /** A media path. */
  enterprise_logo: string
  enterprise_intro?: string
  detail?: EnterpriseMineGoods[]
}

/** The goods from one mine of an enterprise. */
export interface EnterpriseMineGoods {
  factory_name: string
  /** The mine. */
  factory_id: Id
  /** The producer of the mine's goods. */
  mine_factory_id: Id
  goods?: { id: Id; picture_product_urls?: string; goods_price: number }[]
}
