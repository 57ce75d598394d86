import type { Id } from '../types'

/** What a company wants carried: a request for trucks ("想找车"), or a load offered on the carriers' platform ("网络货运"). */
export interface TransportOrder {
  id: Id
  order_type?: '想找车' | '网络货运'
  transport_status: TransportOrderStatus
  /** The status in other words, which also tell whether some of the trucks have been found. */
  transport_status_other?: string
  create_time: string | number
  /** The company that needs the transport, although it is often the buyer of the goods. */
  seller_org_id: Id
  /** Who sends the goods: a person or a company. */
  seller_org_name: string
  seller_org_phone: string
  short_name_start_address?: string
  start_address?: string
  start_address_details: string
  /** The place as JSON text; some requests have none. */
  start_address_json?: string
  /** Who receives the goods. */
  buyer_org_name?: string
  buyer_org_phone?: string
  short_name_end_address?: string
  end_address?: string
  end_address_details: string
  end_address_json?: string
  goods_name: string
  require_vehicle_num: number
  /** Trucks still to be found. */
  remain_vehicle_num?: number
  /** Yuan per truck. */
  load_price?: string | number | null
  unload_price?: string | number | null
  /** How long trucks wait to load and unload, or another remark about it. */
  load_unload?: string | null
  allowable_loss?: string | number | null
  settlement_type?: string
  settlement_time?: string
  transport_price_type?: TransportPriceType
  /** Yuan per ton. */
  transport_price: string | number
  cancel_reason?: string
  /** Whether the request can be cancelled, and whether its trips can be shown. */
  cancel_other_btn?: boolean
  transport_details_other_btn?: boolean
  transportTrafficList?: TransportTraffic[]
}

/** The last two belong to loads on the carriers' platform. */
export type TransportOrderStatus = '待认领' | '待发布' | '待接单' | '进行中' | '已完成' | '已取消' | '已发布' | '已下架'

export type TransportPriceType = '一口价' | '可议价'

/** A transport order as sent by a form. The back end adds the rest. */
export type NewTransportOrder = Partial<Omit<TransportOrder, 'id' | 'transport_status' | 'require_vehicle_num'>> & {
  require_vehicle_num?: string | number
  order_source?: number
  /** The same as `seller_org_name`. */
  seller_name?: string
  type?: '代找车'
  /** Identifies the request: however often it is sent with the same id, it is created once. */
  publish_request_id?: string
}

/** One trip of one truck. */
export interface TransportTraffic {
  id: Id
  transport_order_id: Id
  traffic_order_num: string
  traffic_status: TrafficStatus
  transport_price: string | number
  driver_user_name: string
  driver_user_phone: string
  vehicle_plate_num: string
  create_time: string | number
  /** Above 0 only for a trip on the carriers' platform. */
  zur_source_id?: number | string | null
  /** Name of the carriers' platform. */
  shipment_enterprise?: string | null
}

export type TrafficStatus = '待装货' | '待卸货' | '已卸货' | '结算中' | '已完成' | '待评价' | '已取消'

/** A place from an earlier request of the company. */
export interface EarlierPlace {
  /** A `TransportPlace` as JSON text. */
  region: string
}

export interface TransportPlace {
  province: string
  city: string
  district: string
  address?: string
  latitude?: number
  longitude?: number
}

/** A contact person for drivers who load or unload. */
export interface BuyInfoContact {
  id: Id
  buyer_org_id: Id
  contacts_type: ContactsType
  contacts_name: string
  contacts_phone: string
  /** Selected by default. */
  default_contacts: boolean
}

export type ContactsType = '装货地' | '卸货地'

/** A load for the carriers' platform. */
export interface ZurSource {
  source: {
    /** Identifies the load: however often it is sent with the same number, it is created once. */
    sourceNo: string
    customerAType: number
    customerAName: string
    customerACode: string
    customerBType: number
    customerBName: string
    customerBCode: string
    goodsTypeName: string
    codeSetKey: string
    carModelCode: string
    preLoadMax: number
    /** Yuan per ton. */
    driverFreight: number
    settlementTonsRuleId: number
    shipment: ZurAddress
    receipt: ZurAddress
  }
  requireVehicleNum: number
  privateSource: boolean
  /** Who finds the trucks: the shipper or the platform. */
  tradeType: '货主自派' | '平台代找车'
  /** Yuan per truck. */
  loadPrice?: number | null
  unloadPrice?: number | null
}

export interface ZurAddress {
  /** Contact. */
  name: string
  tel: string
  /** A short name for the place. */
  addressSimple: string
  addressDetail: string
  provinceName: string
  cityName: string
  areaName: string
  lat: number
  lon: number
}

export type ZurSourceAddress = ZurAddress

/** 1 is an enterprise with its credit code, any other a person with the number of the identity card. */
export interface ZurParty {
  type: number
  name: string
  code: string
}
