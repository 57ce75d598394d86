import type { KnownPlace, NearbyPlace, PlaceTip } from '@/api/records/places'
import type { Point } from '@/platform'

/** A place that was found near a point or by a search. */
export interface PlaceListItem {
  name: string
  address: string
  /** In degrees, as texts. */
  location: { lng: string; lat: string }
  province: string
  city: string
  district: string
}

/** Instead of an empty text, the map service may send an empty array. */
export const textOf = (value: unknown) => typeof value === 'string' ? value : ''

export function readPoint(latitude: unknown, longitude: unknown): Point | undefined {
  const point = { latitude: Number.parseFloat(String(latitude)), longitude: Number.parseFloat(String(longitude)) }
  const isOnEarth = Math.abs(point.latitude) <= 90 && Math.abs(point.longitude) <= 180
  return isOnEarth && (point.latitude || point.longitude) ? point : undefined
}

export const pointOf = ({ location }: Pick<PlaceListItem, 'location'>): Point => ({ latitude: Number(location.lat), longitude: Number(location.lng) })

/** An array with one row; empty if the place has no valid coordinates. */
function toRow({ name, address, location }: NearbyPlace | PlaceTip, region: Pick<PlaceListItem, 'province' | 'city' | 'district'>): PlaceListItem[] {
  const [lng = '', lat = ''] = textOf(location).split(',')
  return readPoint(lat, lng) ? [{ name: textOf(name), address: textOf(address), location: { lng, lat }, ...region }] : []
}

export const listNearby = ({ pois = [], addressComponent: { province, city, district } }: KnownPlace): PlaceListItem[] =>
  pois.flatMap(place => toRow(place, { province, city, district }))

export const listFound = (tips: readonly PlaceTip[] = []): PlaceListItem[] => tips.flatMap(tip => toRow(tip, {
  province: textOf(tip.pname),
  city: textOf(tip.cityname) || textOf(tip.city),
  district: textOf(tip.adname) || textOf(tip.district),
}))

// ---- Distances

const earthDiameter = 12_742_000

export function metresBetween(a: Point, b: Point): number {
  const radians = (degrees: number) => degrees * Math.PI / 180
  const halfSine = (from: number, to: number) => Math.sin(radians(to - from) / 2) ** 2
  const part = halfSine(a.latitude, b.latitude)
    + halfSine(a.longitude, b.longitude) * Math.cos(radians(a.latitude)) * Math.cos(radians(b.latitude))
  return earthDiameter * Math.atan2(Math.sqrt(part), Math.sqrt(Math.max(0, 1 - part)))
}

/** As people say it: "50米", "1.2公里", "38公里". */
export function distanceText(metres: number): string {
  if (metres < 995)
    return `${Math.max(10, Math.round(metres / 10) * 10)}米`
  return `${metres < 9950 ? (metres / 1000).toFixed(1) : Math.round(metres / 1000)}公里`
}
