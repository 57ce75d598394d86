import type { PickedRegion } from '@/blocks/forms/RegionPicker.vue'
import type { MapCenterPickResult } from '@/utils/places'
import { regionOf } from '@/utils/places/full-address'

/** Where a company does its business. */
export interface OperatingAddress {
  /** Province, city and district in one. */
  realityAddress: string
  /** Province and city, joined by ",". */
  regionAddress: string
  detailAddress: string
  province?: string
  city?: string
  county?: string
  /** Only of an address from the list of regions. */
  province_code?: string
  city_code?: string
  /** The point that was chosen on the map, if any. */
  latitude?: number
  longitude?: number
}

export const emptyAddress = (): OperatingAddress => ({ realityAddress: '', regionAddress: '', detailAddress: '' })

const placeFields = (province = '', city = '', county = '') => ({
  realityAddress: regionOf({ province, city, district: county }),
  regionAddress: `${province},${city}`,
  province,
  city,
  county,
})

/** A point on the map replaces the whole address, including what was typed before. */
export const fromMap = ({ province, city, district, address = '', latitude, longitude }: MapCenterPickResult): OperatingAddress =>
  ({ ...placeFields(province, city, district), detailAddress: address, latitude, longitude })

export const fromRegion = ({ province, city, area }: PickedRegion) =>
  ({ ...placeFields(province.name, city.name, area.name), province_code: province.code, city_code: city.code })

export const toAddressFields = ({ realityAddress, regionAddress, detailAddress, province_code, city_code, ...place }: OperatingAddress) =>
  ({ ship_address: realityAddress, region_address: regionAddress, detail_address: detailAddress, ...place })
