import type { KnownPlace } from '@/api/records/places'
import type { Point } from '@/platform'
import type { MapCenterPickResult, PlaceListItem } from '@/utils/places'

declare module '@/platform/events' {
  interface AppEvents { 'map-point-selection-new:selectItem': PlaceListItem }
}

/** The place under the pin. `toMapCenterPickResult` turns it into the page's result. */
export type PinnedPlace = Partial<MapCenterPickResult>

export const pinAt = ({ latitude, longitude }: Point, place: PinnedPlace): PinnedPlace & Point =>
  ({ ...place, latitude, longitude, map_latitude: latitude, map_longitude: longitude })

export const describe = ({ formatted_address, addressComponent, aois, pois }: KnownPlace): PinnedPlace => ({
  name: aois?.[0]?.name || pois?.[0]?.name,
  address: formatted_address,
  province: addressComponent.province,
  city: addressComponent.city,
  district: addressComponent.district,
})

/** Adds the name to the end of the address, unless the address contains it already. */
export function toMapCenterPickResult(place: PinnedPlace, mapCenter: Point): MapCenterPickResult {
  const name = String(place.name ?? '')
  const address = String(place.address ?? '')
  return {
    ...mapCenter,
    ...place,
    ...!address.includes(name) && { address: address + name },
  }
}
