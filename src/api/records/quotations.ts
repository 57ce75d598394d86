import type { GoodsSku } from './goods'
import type { Id } from '../types'

/** 1 lump coal, 2 raw and pulverized coal, 3 freight routes, 4 seed coal, 5 Xinjiang coal. */
export type QuoteType = 1 | 2 | 3 | 4 | 5

/** A coal product with its published prices, in yuan per ton. "One vote" is without tax, "two votes" with tax. */
export interface QuotePriceItem {
  id: Id
  product_name?: string
  product_type?: string
  block_type?: string
  load_method?: string
  calorific_value?: number
  moisture_value?: number
  sulfur_value?: number
  produce_type?: string
  /** "一级", "二级" or "三级". */
  grade?: string
  /** The platform's own grade, sometimes with the platform's name in front. */
  coal_grade?: string
  show_quotation?: boolean
  show_quotation_two?: boolean
  /** The price without tax, and the price with tax. 0 or missing if there is no price. */
  one_vote_price?: number
  two_vote_price?: number
  /** The change at the last adjustment, with its sign. */
  one_vote_gains?: number
  two_vote_gains?: number
  /** Announced adjustments. */
  nextPrice?: { one?: PendingPrice | null; two?: PendingPrice | null }
  /** "售罄" when sold out. */
  sale_state?: string
  hot?: boolean
  update_time?: string
}

export interface PendingPrice {
  goods_price: number
  gains: number
  /** Local time. */
  execute_time: string
}

/** A product with what it costs at the buyer's place. */
export interface DeliveredQuote {
  id: Id
  product: QuotePriceItem
  /** The mine or coal plant. */
  show_name?: string
  supplier_name?: string
  supplier_id: Id
  mining_area?: string
  produce_status?: string
  coalGrade?: string
  /** Freight to the buyer's place; 0 or missing if it isn't known. */
  logisticsRoute?: number
  /** Price and freight together. */
  lowerPrice?: number
  /** The record by which the user follows the mine. */
  follow?: Id
}

/** A mine with its products. */
export interface QuoteMineRow {
  supplier_id: Id
  supplier_name?: string
  /** The name under which the mall lists its goods. */
  mine_factory_name?: string
  show_name?: string
  mining_area?: string
  produce_status?: string
  supplier_grade?: string
  /** The record by which the user follows the mine. */
  follow?: Id
  no_product?: boolean
  /** By quality grade, in the order in which they are shown. */
  productList?: Record<string, QuotePriceItem[]>
  productAllList?: QuotePriceItem[]
}

export interface QuoteFollow {
  type: QuoteType
  buyer_id?: Id
  /** The mine, or the route. */
  follow_target_id: Id
  /** The type of a route. */
  other?: RouteType
}

/** One point of a product's price history. */
export interface QuoteTrendPoint {
  /** Begins "YYYY-MM-DD". */
  date: string
  /** The price without tax, and the price with tax. */
  oneVotePrice?: number | null
  twoVotePrice?: number | null
}

export type QuoteTrend = Record<'week' | 'month' | 'year', QuoteTrendPoint[]>

/** 1 long distance, 0 short distance. The back end takes numbers and texts. */
export type RouteType = 0 | 1 | '0' | '1'

export interface FreightRoute {
  id: Id
  start_address: string
  end_address: string
  /** "矿区": the address is a mine. */
  start_address_type?: string
  end_address_type?: string
  /** Yuan per ton. */
  freight_rate: number
  /** The last change of the rate, with its sign. */
  rate_gains?: number
  update_time?: string
  route_type: RouteType
  /** The record by which the user follows the route. */
  follow_id?: Id
}

/** An item of the mall that matches a quoted product. */
export interface QuotedGoods {
  id: Id
  picture_product_urls?: string
  goods_show_name: string
  goods_price: number
  settlement_mode?: string
  gains?: number
  /** Freight to the address that was asked for. */
  logistics_route?: number
}

/** A mine's product, to be chosen for its price trend. */
export interface MineProduct {
  id?: Id
  /** Its label. */
  value: string
}

/** A merchant's price sheet for the coal of one mine or yard. The prices themselves are in `PricedGoods`. */
export interface SellerQuote extends QuotePair {
  mine_factory_name: string
  /** From when the prices hold, and when they were last set or confirmed. */
  price_execute_time?: string | number
  update_time?: string | number
}

export interface QuotePair { supplier_id: Id; mine_factory_id: Id }

/** An item with the prices that its merchant sets. */
export interface PricedGoods {
  goods_id: Id
  product_name: string
  calorific_value: number
  settlement_mode: '一票' | '两票'
  goods_show_name: string
  supplier_name: string
  mine_factory_name: string
  /** From when its latest price holds, in milliseconds. */
  execute_time: number
  skuList?: GoodsSku[]
}

export interface NewPrices {
  /** "YYYY-MM-DD HH:mm:ss". */
  execute_time: string
  goods_price_list: { goods_id?: Id; screening_type?: string; product_price: number; vote_gains: number; goods_price: number }[]
}
