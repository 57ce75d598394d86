import type { AddressComponent, ReverseGeocodeResult } from '@/api/records/places'
import { textOf } from './place-list'

type Region = Pick<AddressComponent, 'province' | 'city' | 'district'>

/** Fills in missing parts, because forms and freight need all three: 天津市 is its own city, and 东莞市 has towns instead of districts. */
export function namedRegion({ province, ...found }: ReverseGeocodeResult['regeocode']['addressComponent']): Region {
  const city = textOf(found.city) || province
  return { province, city, district: textOf(found.district) || textOf(found.township) || city }
}

/** Province, city and district as one text, in which 天津市 appears only once. */
export const regionOf = ({ province = '', city = '', district = '' }: Partial<Region>): string =>
  [...new Set([province, city, district])].join('')

/** The address without the region that it begins with, whole or in part. */
export function withoutRegion(address: string, { province = '', city = '', district = '' }: Partial<Region>): string {
  return [province, city, district].reduce((rest, part) => part && rest.startsWith(part) ? rest.slice(part.length) : rest, address)
}

/** Region and address as one text. An address from the map may already begin with the region. */
export const fullAddress = ({ address = '', ...region }: Partial<Region> & { address?: string }): string =>
  regionOf(region) + withoutRegion(address, region)
