import { isCity, kilometres, seats } from './geography'
import type { Point } from './geography'

const towns = seats.filter(seat => !isCity(seat))

/** The way of a lorry: from town to town, as main roads run. */
export function roadBetween(start: Point, end: Point): Point[] {
  const way = kilometres(start, end)
  let shortest = way > 50 ? way * 1.2 : 0
  let between: Point | undefined
  for (const town of towns) {
    const [before, after] = [kilometres(start, town), kilometres(town, end)]
    if (before + after < shortest && Math.min(before, after) > way / 4) {
      shortest = before + after
      between = town
    }
  }
  return between ? [...roadBetween(start, between), ...roadBetween(between, end).slice(1)] : [start, end]
}

const stretches = (road: Point[]) => road.slice(1).map((to, i) => ({ from: road[i]!, to, length: kilometres(road[i]!, to) }))

export const lengthOf = (road: Point[]): number => stretches(road).reduce((sum, { length }) => sum + length, 0)

/** Where somebody is after so many kilometres; at the end, when the road is shorter. */
export function pointAfter(road: Point[], way: number): Point {
  let left = way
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
