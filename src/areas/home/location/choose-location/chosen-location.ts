import type { KnownPlace } from '@/api/records/places'
import type { Point } from '@/platform'
import type { ChosenLocation, PlaceListItem } from '@/utils/places'

/** The chosen place, or only the point if none was chosen, with its region and address. */
export function toChosenLocation({ latitude, longitude }: Point, { formatted_address, addressComponent }: KnownPlace, chosen?: PlaceListItem): ChosenLocation {
  return {
    ...chosen ?? { location: { lng: String(longitude), lat: String(latitude) } },
    ...addressComponent,
    address: chosen?.address || formatted_address,
  }
}
