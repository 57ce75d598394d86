import type { KnownPlace } from '@/api/records/places'
import type { Point } from '@/platform'
import type { MapPickResult, PlaceListItem } from '@/utils/places'

/** Name and address are the chosen row's, if there is one; the region is that of the marker. */
export function toMapPickResult({ latitude, longitude }: Point, { formatted_address, addressComponent }: KnownPlace, chosen?: PlaceListItem): MapPickResult {
  const address = chosen?.address || formatted_address
  return {
    latitude,
    longitude,
    location: { lat: latitude, lng: longitude },
    address,
    name: chosen?.name || address,
    cityid: addressComponent.citycode,
    ...addressComponent,
  }
}
