/** Where provinces, cities and districts lie. All coordinates are GCJ-02, as in the app. */
import { areaList } from '@vant/area-data'
import data from './geography.json'

export interface Point {
  longitude: number
  latitude: number
}

/** A city or a district, with the location of its government. */
export interface Seat extends Point {
  /** Six digits: two for the province, two for the city, two for the district, which are "00" for a city. */
  code: string
  name: string
}

/** A border, with the codes of the regions to its left and right; 0 is abroad or the sea. */
export interface Border {
  left: string
  right: string
  line: [longitude: number, latitude: number][]
}

const codes = { ...areaList.province_list, ...areaList.city_list, ...areaList.county_list } as Record<string, string>

export const provinceOf = (code: string) => codes[`${code.slice(0, 2)}0000`] ?? ''
export const cityOf = (code: string) => codes[`${code.slice(0, 4)}00`] ?? ''
export const isCity = ({ code }: Seat) => code.endsWith('00')

export const seats: Seat[] = data.seats.split(' ').map(text => ({
  code: text.slice(0, 6),
  name: codes[text.slice(0, 6)]!,
  longitude: Number(text.slice(6, 12)) / 1000,
  latitude: Number(text.slice(12)) / 1000,
}))

/** Decodes a line: the steps from one point to the next, in hundredths of a degree, with five bits in each character. */
function unfold(text: string): [number, number][] {
  const steps: number[] = []
  for (let value = 0, shift = 0, i = 0; i < text.length; i++) {
    const bits = text.charCodeAt(i) - 63
    value |= (bits & 31) << shift
    shift += 5
    if (bits < 32) {
      steps.push(value & 1 ? ~(value >> 1) : value >> 1)
      value = shift = 0
    }
  }
  const line: [number, number][] = []
  for (let x = 0, y = 0, i = 0; i < steps.length; i += 2)
    line.push([(x += steps[i]!) / 100, (y += steps[i + 1]!) / 100])
  return line
}

export const borders: Border[] = data.borders.map((text) => {
  const [left, right, line] = text.split(',') as [string, string, string]
  return { left, right, line: unfold(line) }
})

/** The code of the region around a point: the near side of the first border to its east. */
function regionAt({ longitude, latitude }: Point): string {
  let nearest = Infinity
  let region = '0'
  for (const { left, right, line } of borders) {
    for (let i = 1; i < line.length; i++) {
      const [x1, y1] = line[i - 1]!
      const [x2, y2] = line[i]!
      if (y1 > latitude === y2 > latitude)
        continue
      const x = x1 + (latitude - y1) / (y2 - y1) * (x2 - x1)
      if (x >= longitude && x < nearest) {
        nearest = x
        region = y2 > y1 ? left : right
      }
    }
  }
  return region
}

export function kilometres(a: Point, b: Point): number {
  const north = (a.latitude - b.latitude) * 111.2
  const east = (a.longitude - b.longitude) * 111.2 * Math.cos((a.latitude + b.latitude) / 360 * Math.PI)
  return Math.hypot(north, east)
}

export const nearestOf = <Place extends Point>(places: readonly Place[], point: Point): Place | undefined =>
  places.reduce<{ place?: Place; far: number }>((best, place) => {
    const far = kilometres(place, point)
    return far < best.far ? { place, far } : best
  }, { far: Infinity }).place

const districts = seats.filter(seat => !isCity(seat))

/** The district that a point belongs to, or one near it if that isn't known. */
export function districtAt(point: Point): Seat {
  const region = regionAt(point)
  const near = districts.filter(seat => seat.code.slice(0, 4) === region.slice(0, 4))
  return near.find(seat => seat.code === region) ?? nearestOf(near.length ? near : districts, point)!
}

/** The district of an address, or usually its city if the district isn't known. Without a city, searches the province. */
export function seatOf(province: string, city: string, district: string): Seat | undefined {
  const named = seats.filter(seat => provinceOf(seat.code) === province && (!city || cityOf(seat.code) === city))
  return named.find(seat => seat.name === district) ?? named.find(isCity) ?? named[0]
}
