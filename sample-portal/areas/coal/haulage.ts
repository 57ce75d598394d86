import { cityOf, kilometres, provinceOf, seats } from '../../map/geography'
import type { Point, Seat } from '../../map/geography'

/** Freight in yuan per tonne, for loading, unloading and the distance. Undefined for distances that are too long for trucks. */
export function haulageRate(from: Point, to: Point): number | undefined {
  const distance = kilometres(from, to) * 1.25
  return distance < 2200 ? Math.round(18 + distance * 0.22) : undefined
}

/** The quoted freight from district to district. The freight area, which has the quotes, sets this function. */
export const quotedRoads: { rate?: (from: string, to: string) => number | undefined } = {}

/** Freight from a mine or yard to a buyer's district: as quoted, or else calculated from the distance. */
export const deliveryRate = (from: Point & { district: string }, to: Seat): number | undefined =>
  quotedRoads.rate?.(from.district, to.name) ?? haulageRate(from, to)

/** Cities and districts by their address. A district's address may leave out the city, as in "北京市朝阳区". */
let known: Map<string, Seat> | undefined

/** The location of "陕西省榆林市神木市". */
export function findSeat(address: string): Seat | undefined {
  known ??= new Map(seats.flatMap((seat) => {
    const [province, city] = [provinceOf(seat.code), cityOf(seat.code)]
    const own = seat.name === city ? '' : seat.name
    return [[`${province}${city}${own}`, seat], [`${province}${own}`, seat]] as const
  }))
  return known.get(address)
}
