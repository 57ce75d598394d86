import type { Id } from '../types'

/** An address to which a buyer has coal delivered. */
export interface DeliveryAddress {
  id: Id
  /** Who receives the coal. */
  buyer_org: string
  buyer_phone: string
  province: string
  city: string
  district: string
  province_code?: string
  city_code?: string
  district_code?: string
  /** The detailed address. If it was chosen on the map, it may begin with the region. */
  address: string
  default_address?: boolean
  /** Empty if the place on the map isn't known. */
  latitude?: number | null
  longitude?: number | null
  /** The place that was chosen on the map, as JSON text. */
  address_json?: string | null
  buyer_org_id?: Id
  creator_id?: Id
  create_time?: string
}

/** A delivery address as the price pages use it. */
export interface BrowsedAddress {
  address: string
  province: string
  city: string
  district: string
}
