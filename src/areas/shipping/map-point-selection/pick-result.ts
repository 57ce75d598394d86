import type { KnownPlace } from '@/api/records/places'
import type { Point } from '@/platform'
import type { MapPickResult, PlaceListItem } from '@/utils/places'
import { textOf } from '@/utils/places/place-list'

/** Name and address are the chosen row's, the region is that of the marker. */
export function toMapPickResult({ latitude, longitude }: Point, { formatted_address, addressComponent }: KnownPlace, chosen?: PlaceListItem): MapPickResult {
  const address = chosen?.address || formatted_address
  // Forms need a name for each: 天津市 is its own city, and 东莞市 has towns in place of districts.
  const city = addressComponent.city || addressComponent.province
  const district = addressComponent.district || textOf(addressComponent.township) || city
  return {
    latitude,
    longitude,
    location: { lat: latitude, lng: longitude },
    address,
    name: chosen?.name || address,
    cityid: addressComponent.citycode,
    ...addressComponent,
    city,
    district,
  }
}
