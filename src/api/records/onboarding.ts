import type { Id } from '../types'
import type { MainBusiness, SelfSupport } from './user'

export type ExamineStatus = '待审核' | '待商家修改' | '已通过'
export type SettledPayStatus = '待支付' | '已支付' | '已取消'

/** A package of services for merchants. */
export interface FavourableProduct {
  id: Id
  favourable_product_name: string
  promotional_activities?: string
  payment_amount: number
  /** Years of service. */
  year_number?: number | string
  service_content?: string
}

/** Somebody's order to become a merchant, with the data of the store. */
export interface BusinessSettledOrder {
  id: Id
  /** 1 personal store, 2 individual business, 3 enterprise. */
  type: 1 | 2 | 3
  name: string
  enterprise_name?: string
  enterprise_unified_code?: string
  business_license_name?: string
  company_union_id?: string
  legal_person?: string
  legal_person_id_card?: string
  id_card_photo_a?: string
  id_card_photo_b?: string
  business_license_photo?: string
  ship_address?: string
  region_address?: string
  detail_address?: string
  address?: string
  province?: string
  city?: string
  county?: string
  province_code?: string
  city_code?: string
  latitude?: number
  longitude?: number
  main_business?: MainBusiness
  self_support?: SelfSupport
  phone?: string
  owner_id?: Id
  contacts?: string
  contacts_phone?: string
  product_configuration_service_id?: Id

  examine_status: ExamineStatus
  /** Why the review sent the order back. */
  audit_reason?: string
  pay_status: SettledPayStatus
  payment_amount?: number
  payment_amount_all?: number
  discount_price?: number
  order_time?: string
  payment_bank_deposit_name?: string
  payment_bank_card_no?: string
  /** Addresses of pictures. */
  qr_code_payment_information?: string
  seller_qr_code?: string
  favourableProduct?: FavourableProduct
}

export type NewBusinessSettledOrder = Partial<Omit<BusinessSettledOrder, 'audit_reason' | 'favourableProduct'>>
