import type { Id } from '../types'
import type { GoodsItem } from './goods'
import type { BuyerCompany, MainBusiness, SelfSupport } from './user'

/** What a registration form sends. A personal store has no business licence. */
export interface BuyerCompanyRegistration {
  /** The id of an existing company. */
  id?: Id
  company_name: string
  /** A media path. */
  head_pic?: string
  enterprise_name?: string
  enterprise_unified_code?: string
  legal_person?: string
  legal_person_id_card?: string
  legal_person_id_card_expiration_date?: string
  /** Media paths: front and back of the identity card, and the licence. */
  id_card_photo_a?: string
  id_card_photo_b?: string
  business_license_photo?: string
  /** Province, city and district in one. */
  ship_address?: string
  /** Province and city, joined by ",". */
  region_address?: string
  detail_address?: string
  province?: string
  city?: string
  county?: string
  latitude?: number
  longitude?: number
  owner_id?: Id
  phone?: string
  /** The contact person. */
  custname?: string
  main_business?: MainBusiness | boolean
  self_support: SelfSupport
}

/** The same data when an existing company is opened again. */
export interface CompanyRegisterInfo extends Omit<BuyerCompanyRegistration, 'county' | 'latitude' | 'longitude' | 'legal_person_id_card_expiration_date'> {
  district?: string
  location?: { lat: number; lng: number }
  periodTime?: string
  buyerCompanyMaterial?: CompanyMaterial[]
}

/** One of the companies that a user belongs to. */
export interface CompanyMembership {
  id?: Id
  company_id: Id
  company_name: string
  buyerCompany?: BuyerCompany
}

export type StaffRole = '店主' | '员工'

/** Somebody who acts for a company. */
export interface StaffMember {
  id: Id
  user_id: Id
  name: string
  phone: string
  /** A media path. */
  head_pic?: string
  role: StaffRole
  create_time: string
}

/** What was read from the photo of an identity card. */
export interface IdentityCardReading {
  /** Media path of the photo. */
  imgPath: string
  body?: {
    data?: {
      face?: { data?: { name?: string; idNumber?: string } }
      /** "YYYY.MM.DD-YYYY.MM.DD", or "长期" in place of the end. */
      back?: { data?: { validPeriod?: string } }
    }
  }
}

/** What was read from the photo of a business licence. `body.data` is a JSON text whose `data` is a `BusinessLicense`. */
export interface BusinessLicenseReading {
  imgPath: string
  body?: { data?: string }
}

export interface BusinessLicense {
  companyName?: string
  creditCode?: string
  businessAddress?: string
  legalPerson?: string
}

/** How a company presents itself. */
export interface CompanyMaterial {
  id?: Id
  buyer_company_id?: Id
  /** Media paths, joined by ",". */
  promotional_images: string
  promotion_video: string
  shop_introduction: string
}

type FieldsForMembers = 'owner_id' | 'custname' | 'ship_address' | 'region_address' | 'detail_address' | 'province' | 'city' | 'district' | 'location' | 'periodTime' | 'buyerCompanyMaterial'

/** A company as it presents itself. Users who aren't its members get only some of the fields. */
export interface CompanyWithMaterial extends BuyerCompany, Pick<CompanyRegisterInfo, FieldsForMembers> {
  business_license_photo?: string
}

/** A store that the user follows. */
export interface FollowedStore {
  id: Id
  seller_company_id: Id
  seller_company_name: string
  seller_company_icon?: string
  /** Joined by ",". */
  seller_label?: string
}

/** A merchant of the mall. */
export interface Supplier {
  id: Id
  supplier_id: Id
  seller_name: string
  seller_icon?: string
  /** Joined by ",". */
  seller_label?: string
}

/** A merchant in the directory. */
export interface ListedSupplier extends Supplier {
  contacts_phone?: string
  buyerBusiness?: { longitude?: number | string; latitude?: number | string } | null
  goods?: GoodsItem[]
}

/** What a merchant's shop shows. */
export interface Shop {
  supplier: { id: Id; supplier_name?: string; contact?: string; contact_phone?: string }
  /** Missing where the merchant has set up nothing yet. */
  sellerCompanyManage?: Pick<Supplier, 'seller_name' | 'seller_icon' | 'seller_label'> & {
    promotion_video?: string
    /** Media paths, joined by ",". */
    promotional_images?: string
    company_introduction_images?: string
  }
}

export interface NewShopFollow {
  buyer_user_id: Id
  buyer_current_company_id?: Id
  buyer_current_company_name?: string
  seller_supplier_id: Id
  seller_company_name: string
  seller_company_icon?: string
  seller_label?: string
}

/** The plan that was chosen for a company's certification. */
export interface CertificationPlan {
  payment_amount: number
  yearNumber: number
  discount_price: number
}
