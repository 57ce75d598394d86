import { cityOf, kilometres, provinceOf, seats } from '../../map/geography'
import type { Point, Seat } from '../../map/geography'

/** Yuan per tonne: loading and unloading, and the way. Nobody drives coal much farther than two thousand kilometres. */
export function haulageRate(from: Point, to: Point): number | undefined {
  const way = kilometres(from, to) * 1.25
  return way < 2200 ? Math.round(18 + way * 0.22) : undefined
}

/** What a road is quoted at, from district to district; the area that keeps the quotes says it. */
export const quotedRoads: { rate?: (from: string, to: string) => number | undefined } = {}

/** From a mine or yard to a buyer's district: as quoted, else by the way. */
export const deliveryRate = (from: Point & { district: string }, to: Seat): number | undefined =>
  quotedRoads.rate?.(from.district, to.name) ?? haulageRate(from, to)

/** Addresses as the app runs them together; a municipality may stand there once or twice. */
let known: Map<string, Seat> | undefined

/** "陕西省榆林市神木市" → where it lies. */
export function seatCalled(address: string): Seat | undefined {
  known ??= new Map(seats.flatMap((seat) => {
    const [province, city] = [provinceOf(seat.code), cityOf(seat.code)]
    const own = seat.name === city ? '' : seat.name
    return [[`${province}${city}${own}`, seat], [`${province}${own}`, seat]] as const
  }))
  return known.get(address)
}
