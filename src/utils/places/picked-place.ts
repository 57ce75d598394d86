import type { AddressComponent } from '@/api/records/places'
import type { PlaceListItem } from './place-list'

/** The map pages return one of these records by an app event, whose name can be passed when they are opened. */
declare module '@/platform/events' {
  interface AppEvents { chooseLocation: MapPickResult | ChosenLocation }
}

/** From the page where the user sets a marker. */
export interface MapPickResult extends AddressComponent {
  latitude: number
  longitude: number
  location: { lat: number; lng: number }
  address: string
  name: string
  cityid?: string
}

/** From the page where the user moves the map under a pin. Without an address, there are only the coordinates. */
export interface MapCenterPickResult {
  name?: string
  address?: string
  province?: string
  city?: string
  district?: string
  latitude: number
  longitude: number
  /** The centre of the map when the place was chosen: the same point. */
  map_latitude?: number
  map_longitude?: number
}

/**
 * From an older map page, which is only opened by links. The name is missing if the user chose a point on the map instead of a
 * listed place.
 */
export type ChosenLocation = Partial<PlaceListItem> & Pick<PlaceListItem, 'address' | 'location'> & AddressComponent
