import type { AddressComponent } from '@/api/records/places'

/** The map pages answer under the event that their opener names, with one of these records. */
declare module '@/platform/events' {
  interface AppEvents { chooseLocation: MapPickResult }
}

/** From the page where a marker is set: with all that the map service knows of the address. */
export interface MapPickResult extends AddressComponent {
  latitude: number
  longitude: number
  location: { lat: number; lng: number }
  address: string
  name: string
  cityid?: string
}

/** From the page where the map moves under a pin. Where the map service knew nothing, there are only the coordinates. */
export interface MapCenterPickResult {
  name?: string
  address?: string
  province?: string
  city?: string
  district?: string
  latitude: number
  longitude: number
  /** The middle of the map at the choice: the same point. */
  map_latitude?: number
  map_longitude?: number
}
