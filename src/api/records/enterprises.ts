import type { Id } from '../types'

/** An enterprise that publishes its prices on the platform. */
export interface EnterpriseQuotation {
  id: Id
  enterprise_name: string
  /** A storage path, like all pictures here. */
  enterprise_logo: string
  enterprise_intro?: string
  detail?: EnterpriseMineGoods[]
}

/** What an enterprise sells from one mine. */
export interface EnterpriseMineGoods {
  factory_name: string
  /** The mine. */
  factory_id: Id
  /** The producer of the mine's goods. */
  mine_factory_id: Id
  goods?: { id: Id; picture_product_urls?: string; goods_price: number }[]
}
