import { collection } from '../records'
import type { User } from './users'

export interface Company {
  id: number
  company_name: string
  /** The kind of store. */
  self_support: '个人' | '个体工商户' | '企业'
  main_business: '主营个人业务' | '主营企业业务'
  owner_id: number
  head_pic: string
  phone: string
  custname: string
  create_time: string
  /** "需完善企业" until the documents are there. */
  source: string
  enterprise_name: string
  enterprise_unified_code: string
  legal_person: string
  legal_person_id_card: string
  legal_person_id_card_expiration_date: string
  id_card_photo_a: string
  id_card_photo_b: string
  business_license_photo: string
  ship_address: string
  region_address: string
  detail_address: string
  province: string
  city: string
  county: string
  latitude?: number
  longitude?: number
}

export const companies = collection<Company>('companies', () => [])

export const currentCompany = (user: User) => companies.get(user.company_id)
