import { isCity, kilometres, seats } from './geography'
import type { Point } from './geography'

const towns = seats.filter(seat => !isCity(seat))

/** The route of a truck. Long routes usually lead through towns, as main roads do. */
export function roadBetween(start: Point, end: Point): Point[] {
  const distance = kilometres(start, end)
  let shortest = distance > 50 ? distance * 1.2 : 0
  let between: Point | undefined
  for (const town of towns) {
    const [before, after] = [kilometres(start, town), kilometres(town, end)]
    if (before + after < shortest && Math.min(before, after) > distance / 4) {
      shortest = before + after
      between = town
    }
  }
  return between ? [...roadBetween(start, between), ...roadBetween(between, end).slice(1)] : [start, end]
}

const stretches = (road: Point[]) => road.slice(1).map((to, i) => ({ from: road[i]!, to, length: kilometres(road[i]!, to) }))

export const lengthOf = (road: Point[]): number => stretches(road).reduce((sum, { length }) => sum + length, 0)

/** The point on the road after this distance in kilometres, or the end of a road that is shorter. */
export function pointAfter(road: Point[], distance: number): Point {
  let left = distance
  for (const { from, to, length } of stretches(road)) {
    if (left < length) {
      const part = left / length
      return {
        longitude: from.longitude + (to.longitude - from.longitude) * part,
        latitude: from.latitude + (to.latitude - from.latitude) * part,
      }
    }
    left -= length
  }
  return road.at(-1)!
}
