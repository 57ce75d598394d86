/** Web Mercator, and the square of the world that one tile shows. */
import type { Point } from './geography'

/** A place on the flat world: 0 to 1 from west to east and from north to south. */
export type Spot = [x: number, y: number]

export const project = ({ longitude, latitude }: Point): Spot =>
  [(longitude + 180) / 360, 0.5 - Math.log(Math.tan(Math.PI / 4 + latitude * Math.PI / 360)) / 2 / Math.PI]

const unproject = ([x, y]: Spot): Point =>
  ({ longitude: x * 360 - 180, latitude: Math.atan(Math.sinh(Math.PI * (1 - 2 * y))) * 180 / Math.PI })

export const tileSize = 256

export interface View {
  zoom: number
  /** The position on the tile, in pixels. */
  at: (spot: Spot) => Spot
  west: number
  east: number
  north: number
  south: number
  /** Whether the tile may show something that reaches `pixels` pixels around a spot. */
  near: (spot: Spot, pixels: number) => boolean
}

export function viewOf(zoom: number, column: number, row: number): View {
  const tiles = 2 ** zoom
  const at = ([x, y]: Spot): Spot => [(x * tiles - column) * tileSize, (y * tiles - row) * tileSize]
  const { longitude: west, latitude: north } = unproject([column / tiles, row / tiles])
  const { longitude: east, latitude: south } = unproject([(column + 1) / tiles, (row + 1) / tiles])
  return {
    zoom,
    at,
    west,
    east,
    north,
    south,
    near(spot, pixels) {
      const [x, y] = at(spot)
      return x > -pixels && y > -pixels && x < tileSize + pixels && y < tileSize + pixels
    },
  }
}

const margin = 12
const low = -margin
const high = tileSize + margin

/** Cuts a shape to the tile and a small margin, one side after the other. */
function cutShape(shape: Spot[]): Spot[] {
  const sides: [axis: 0 | 1, border: number, sign: 1 | -1][] = [[0, low, 1], [0, high, -1], [1, low, 1], [1, high, -1]]
  return sides.reduce((points, [axis, border, sign]) => points.flatMap((point, i) => {
    const before = points.at(i - 1)!
    const inside = (point[axis] - border) * sign >= 0
    if (inside === (before[axis] - border) * sign >= 0)
      return inside ? [point] : []
    const part = (border - before[axis]) / (point[axis] - before[axis])
    const crossing: Spot = [before[0] + part * (point[0] - before[0]), before[1] + part * (point[1] - before[1])]
    return inside ? [crossing, point] : [crossing]
  }), shape)
}

const written = (points: Spot[]) => {
  let [x, y] = points[0]!.map(Math.round) as Spot
  let text = `M${x} ${y}`
  for (const point of points.slice(1)) {
    const [nextX, nextY] = point.map(Math.round) as Spot
    if (nextX !== x || nextY !== y)
      text += `l${nextX - x} ${nextY - y}`
    x = nextX
    y = nextY
  }
  return text
}

/** The path of the part of a shape that lies on the tile or close to it; empty if there is none. */
export function shapePath(view: View, shape: Spot[]): string {
  const cut = cutShape(shape.map(view.at))
  return cut.length > 2 ? `${written(cut)}z` : ''
}

/** The path of a line. Most of what lies outside the tile is left out. */
export function linePath(view: View, line: Spot[]): string {
  const points = line.map(view.at)
  const outside = (a: Spot, b: Spot) =>
    (a[0] < low && b[0] < low) || (a[0] > high && b[0] > high) || (a[1] < low && b[1] < low) || (a[1] > high && b[1] > high)
  let text = ''
  let part: Spot[] = []
  const end = () => {
    if (part.length)
      text += written(part)
    part = []
  }
  for (let i = 1; i < points.length; i++) {
    const [from, to] = [points[i - 1]!, points[i]!]
    if (outside(from, to))
      end()
    else
      part.push(...part.length ? [to] : [from, to])
  }
  end()
  return text
}
