import type { Id } from '../types'

/** An item of the coal mall. Responses may contain only some of the fields. Prices are in yuan, for coal per ton. */
export interface GoodsItem {
  id: Id
  product_id?: Id
  goods_show_name: string
  show_name?: string
  short_name?: string
  /** "块煤", "籽煤", "原粉煤", "焦煤", "煤泥", "矸石", "地图", "其他商品" and others. */
  product_type: string
  /** "一票" is a price without tax, "两票" one with tax. */
  settlement_mode?: string
  /** "自营商家" for what the platform itself sells. */
  goods_type?: string
  business_model?: string
  /** False once the item has been withdrawn. */
  goods_state?: boolean
  /** False for a virtual item: its buyer gives the phone number of their WeChat account instead of an address. */
  physical_virtual?: boolean
  recommend?: boolean
  views_count?: number
  sales_count?: number
  total_weight?: number
  create_time?: string
  update_time?: string

  goods_price?: number
  product_price?: number
  original_price?: number
  activity_name?: string
  /** A recent change of the price, with its sign. */
  gains?: number
  price_update_time?: string
  /** The price without tax, and the price with tax. */
  one_vote_price?: number
  two_vote_price?: number

  calorific_value?: number
  lower_calorific_value?: number
  higher_calorific_value?: number
  bond_value?: number
  volatilize_value?: number
  sulfur_value?: number
  moisture_value?: number
  ash_value?: number
  coal_type?: string
  coal_grade?: string
  block_type?: string
  /** Explains the coal grade. */
  prompt?: string

  /** "暂时停产", "检修" and "倒采面" stop the sale. */
  produce_status?: string
  produce_status_time?: string
  exploit_method?: string
  produce_type?: string
  gangue_type?: string
  load_type?: string
  load_fee?: string | number
  goods_purpose?: string
  summarize_content?: string
  /** Joined by ",". */
  seller_goods_label?: string

  /** The place from which the item is shipped. */
  address?: string
  province?: string
  mine_factory_id?: Id
  mine_factory_show_name?: string
  mine_factory_name?: string
  producer_id?: Id
  producer_name?: string

  /** Media paths, joined by ",", like those of the videos. */
  picture_product_urls?: string
  picture_inspect_url?: string
  goods_detail?: Partial<Record<GoodsPictureGroup, { id: Id; picture_address: string }[]>>
  video_url?: string
  video_cover_url?: string
  video_cover_list_url?: string
  video_cover_details_url?: string
  burn_video?: string
  burn_video_cover_url?: string
  explore_video?: string
  explore_video_cover_url?: string

  seller_id?: Id
  supplier_id?: Id
  seller_name?: string
  supplier_name?: string
  seller_company_name?: string
  contact_phone?: string
  supplier_phone?: string
  sellerCompany?: GoodsSeller & { sellerCompanyManage?: GoodsSeller }
  skuList?: GoodsSku[]

  /** The item is among the user's favourites. */
  is_follow?: boolean
}

export type GoodsPictureGroup = '优惠活动图' | '商品主图' | '优势特点图' | '使用说明图' | '产品数据图'

export interface GoodsSeller {
  name?: string
  seller_name?: string
  seller_icon?: string
  /** Joined by ",". */
  seller_label?: string
  quality_assurance?: string
}

/** A variant in which an item is sold. Its display name is in one of many fields, or in the list of specifications. */
export interface GoodsSku {
  id: Id
  /** False when the variant isn't for sale. Missing counts as true. */
  sku_state?: boolean
  sku_name?: string
  sku_category?: string
  sku_category_value?: string
  /** "过筛" or "不过筛" for coal. */
  screening_type?: string
  show_picture?: string
  /** The price in the mall, per ton or piece. */
  goods_price?: number
  /** The price that the seller asks, the rise that is shown beside it, and the rise that the seller has entered. */
  product_price?: number
  gains?: number
  vote_gains?: number
  /** What the mall adds to the seller's price, and takes off. */
  add_price?: number
  social_bargaining?: number
  reduce_price?: number
  goods_id?: Id
  specList?: GoodsSpecification[]
  spec_list?: GoodsSpecification[]
  spec_display_name?: string
  specDisplayName?: string
  custom_spec_display_name?: string
  customSpecDisplayName?: string
  sku_spec_display_name?: string
  skuSpecDisplayName?: string
  specification_display_name?: string
  spec_text?: string
  spec_content?: string
  spec_value?: string
  spec_name?: string
  specName?: string
}

export type GoodsSpecification = Partial<Record<'spec_name' | 'specName' | 'name' | 'label' | 'spec_value' | 'specValue' | 'value' | 'content', string>>

/** A row in the price table of a merchant. */
export interface ShopQuote extends Pick<GoodsItem, 'calorific_value' | 'sulfur_value' | 'goods_price' | 'settlement_mode'> {
  product_name: string
}

/** A mine or factory with its goods. */
export interface GoodsGroup {
  id: Id
  mine_factory_id?: Id
  short_name: string
  /** The platform itself sells some of the goods. */
  self_business?: boolean
  /** The kind of coal source. */
  type?: string
  /** A member merchant sells some of the goods. */
  is_member?: boolean
  goodsList: GoodsItem[]
}

export interface GoodsSuggestion {
  id: Id
  goods_show_name: string
  /** The name as rich text, the match marked. */
  highlightFields: string
}

/** An item among the user's favourites. */
export interface GoodsFollow {
  id: Id
  goods_id: Id
  /** Missing once the item no longer exists. */
  seller_goods?: GoodsItem
}

export interface NewGoodsFollow {
  goods_id: Id
  buyer_user_id?: Id
  buyer_current_company_id?: Id
  buyer_current_company_name?: string
  product_id?: Id
  seller_company_id?: Id
  seller_company_name?: string
}

export interface GoodsPriceAdjustment {
  execute_time: string
  gains: number
  /** After the adjustment. */
  goods_price: number
}

export interface FreightEstimate {
  /** A route was found. */
  matched: boolean
  freight_rate?: number
}

export interface FreightEstimateRequest {
  goods_id: Id
  dest_province: string
  dest_city: string
  dest_district: string
  dest_address: string
}

/** The place of a mine, a factory or a producer. */
export interface GoodsFactoryLocation {
  id: Id
  type?: string
  short_name?: string
  address?: string
  latitude?: number
  longitude?: number
  picture_urls?: string
  coal_factory_type?: string
}

/** A person who answers questions about an item. */
export interface InquiryContact {
  /** A full URL. */
  icon: string
  name: string
  work_time: string
  phone: string
}

/** The assay values stand under keys that begin with "r_". */
export type LaboratoryReport = Record<`r_${string}`, string | number | null | undefined>

/** An item with a special offer for a limited time. */
export interface PlatformActivityGoods {
  id: Id
  goods_id: Id
  goods_name: string
  cover_image?: string
  goods_price: number
  /** Taken off the price. */
  goods_discount_price?: number
  open_time?: string | number
  end_time?: string | number
  /** Trucks on offer, trucks sold, and a number that is added to the trucks sold. */
  activity_amount: number
  purchase_amount: number
  virtually_amount: number
}
