/** Land, water and the great roads, ready to be drawn. */
import { borders, isCity, kilometres, seats } from './geography'
import type { Border, Point, Seat } from './geography'
import { project } from './projection'
import type { Spot } from './projection'

/**
 * The extent of a line in projected units; `top` is the smallest y.
 */
export interface Box {
  left: number
  right: number
  top: number
  bottom: number
}

export interface Line extends Box {
  line: Spot[]
}

/**
 * Needs at least one point: the box of an empty line would be infinite and inside out.
 */
function boxed(line: Spot[]): Line {
  const xs = line.map(([x]) => x)
  const ys = line.map(([, y]) => y)
  return { line, left: Math.min(...xs), right: Math.max(...xs), top: Math.min(...ys), bottom: Math.max(...ys) }
}

const flat = (line: [number, number][]) => line.map(([longitude, latitude]) => project({ longitude, latitude }))

/**
 * Tells whether the two sides of a border differ in the first `length` digits, two for the
 * province and four for the city. 610800 and 610600 differ with four but not with two, so a city
 * border runs between them.
 */
const between = (length: number) => ({ left, right }: Border) => left.slice(0, length) !== right.slice(0, length)
const linesOf = (list: Border[]) => list.map(({ line }) => boxed(flat(line)))

/**
 * Codes that differ in two digits also differ in four, so each border lands in exactly one of
 * these three lists. The code "0" differs from every province, which puts coasts and frontiers
 * here.
 */
export const provinceBorders = linesOf(borders.filter(between(2)))
export const cityBorders = linesOf(borders.filter(border => !between(2)(border) && between(4)(border)))
export const districtBorders = linesOf(borders.filter(border => !between(4)(border)))

/**
 * An outline with the region it belongs to. A region in several pieces has several shapes.
 */
export interface Shape extends Line {
  region: string
}

/**
 * Joins borders to the closed shapes of regions, each region on the left of its lines. `regionOf` says which region a
 * code belongs to; codes without one are left out.
 */
export function shapesOf(regionOf: (code: string) => string | undefined): Shape[] {
  // The pieces of outline of each region, not yet joined, each running so that the region is on
  // its left.
  const parts = new Map<string, Spot[][]>()
  for (const { left, right, line } of borders) {
    const [onLeft, onRight] = [regionOf(left), regionOf(right)]
    // A border inside one region is no part of its outline, such as one between two cities when
    // whole provinces are wanted. This also skips borders with no region on either side.
    if (onLeft === onRight)
      continue
    const spots = flat(line)
    // A border serves both of its regions, but in opposite directions. `toReversed` makes a copy,
    // so the line for the left side keeps its order.
    for (const [region, directed] of [[onLeft, spots], [onRight, spots.toReversed()]] as const) {
      if (region)
        parts.set(region, [...parts.get(region) ?? [], directed])
    }
  }
  return [...parts].flatMap(([region, lines]) => {
    const shapes: Shape[] = []
    // Takes any piece and appends the one that starts where it ends, until it is back at its
    // start. From A–B, B–C and C–A, it begins with C–A and grows to C, A, B, C. Whatever is left
    // then belongs to another shape of the region.
    while (lines.length) {
      const shape = [...lines.pop()!]
      for (;;) {
        const end = shape.at(-1)!.join()
        // Ends are compared as text, so they must match exactly, without any tolerance. A shape
        // that is closed, or finds no continuation, ends here.
        const next = end === shape[0]!.join() ? -1 : lines.findIndex(line => line[0]!.join() === end)
        if (next < 0)
          break
        // The first point of the next piece is already the last of the shape, so it is dropped.
        // Taking the piece out of `lines` also makes sure that the loops end.
        shape.push(...lines.splice(next, 1)[0]!.slice(1))
      }
      shapes.push({ region, ...boxed(shape) })
    }
    return shapes
  })
}

/**
 * The first two digits stand for the region, so all borders within a province vanish.
 */
export const provinces = shapesOf(code => code === '0' ? undefined : code.slice(0, 2))

/** The sea to the east, and the lands in it; everything else abroad is land. */
export const sea = boxed(flat([[107.5, 22], [106, 19.5], [108.9, 15.5], [109.3, 12], [106, 9], [105, 0], [160, 0], [160, 60], [141, 53], [140, 48], [135.5, 44.5], [130.7, 42.3], [129.7, 41.3], [127.5, 39.7], [124.8, 39.9], [122, 41.4], [116.5, 40], [117, 34], [118, 27], [112, 23]]))
/**
 * The first outline shares the corners 124.8/39.9 and 129.7/41.3 with `sea`, so that it joins the
 * mainland without a gap.
 */
export const islands = [
  [[124.8, 39.9], [125.2, 38.2], [126.6, 37.6], [126.3, 34.5], [128.8, 34.9], [129.4, 36.5], [127.4, 39.4], [129.7, 41.3], [128, 42]],
  [[130, 33], [131.2, 31.3], [132.5, 33], [135.7, 33.6], [138.8, 34.8], [140.9, 35.7], [141.9, 39.5], [140, 40.5], [138.5, 37.4], [135.8, 35.6], [131, 34.4]],
  [[140.2, 42], [143.2, 42.1], [145.4, 43.3], [141.8, 45.4], [141.4, 43.2]],
  [[120.3, 16.1], [121.2, 18.5], [122.2, 18.2], [121.6, 15.5], [124, 12.8], [120.7, 13.8]],
].map(line => boxed(flat(line as [number, number][])))

/**
 * Points are longitude and latitude, in order along the river, since `winding` bends each stretch
 * from one point to the next.
 */
const rivers: [name: string, width: number, line: [number, number][]][] = [
  ['黄河', 3, [[96.3, 34.9], [98.2, 34.8], [100.2, 33.6], [102.1, 33.6], [101.6, 34.9], [100.2, 35.5], [101.9, 36], [103.2, 35.9], [103.8, 36.1], [104.8, 36.9], [105.2, 37.5], [106.1, 37.9], [106.5, 38.5], [106.8, 39.4], [106.8, 40], [107, 40.4], [107.9, 40.8], [109, 40.6], [110, 40.5], [110.8, 40.3], [111.2, 40], [111.4, 39.6], [111.2, 39.2], [111, 38.7], [110.8, 38.1], [110.7, 37.4], [110.4, 36.8], [110.5, 36], [110.6, 35.4], [110.3, 34.7], [111.2, 34.8], [112.5, 34.9], [113.7, 34.9], [114.8, 35], [115.4, 35.7], [116.6, 36.3], [117.4, 36.9], [118.4, 37.5], [119.1, 37.8]]],
  ['长江', 3, [[97.2, 33], [98.6, 31.4], [99, 29.5], [99.9, 27.1], [100.6, 26.9], [101.7, 26.5], [103, 26.5], [103.7, 28], [104.6, 28.8], [106.5, 29.6], [107.7, 29.9], [109.5, 31], [111.3, 30.7], [112.3, 30.1], [113.1, 29.5], [114.3, 30.6], [115.5, 29.8], [116.6, 30], [117.8, 31], [118.7, 32.1], [120.2, 32], [121.7, 31.5]]],
  ['渭河', 1.6, [[104.2, 35], [105.6, 34.7], [107.1, 34.4], [108.9, 34.4], [110.2, 34.6]]],
  ['汾河', 1.6, [[112.1, 38.9], [112.5, 37.9], [112, 37.2], [111.6, 36.1], [111, 35.5], [110.5, 35.5]]],
  ['无定河', 1.4, [[108, 37.4], [108.8, 37.8], [109.3, 37.95], [109.8, 37.9], [110.1, 37.7], [110.2, 37.5], [110.4, 37.1]]],
  ['窟野河', 1.2, [[110, 39.5], [110.2, 39.2], [110.45, 38.9], [110.6, 38.6], [110.75, 38.4]]],
  ['秃尾河', 1, [[109.9, 38.75], [110.2, 38.55], [110.5, 38.3]]],
  ['乌兰木伦河', 1, [[109.75, 39.6], [109.9, 39.45], [110.1, 39.3], [110.2, 39.2]]],
  ['桑干河', 1.3, [[112.2, 39.2], [112.9, 39.6], [113.8, 40], [114.8, 40.2], [115.5, 40.4]]],
  ['塔里木河', 1.6, [[79.9, 40.5], [81.3, 40.7], [83, 41.1], [85.2, 41.1], [86.9, 40.8], [87.9, 40.3]]],
  ['辽河', 1.5, [[119.3, 43.3], [121.4, 43.6], [123.4, 43.2], [123.6, 42.3], [122.8, 41.3], [121.9, 40.8]]],
  ['松花江', 1.8, [[126.6, 43.7], [125.6, 44.9], [125, 45.5], [126.6, 45.8], [129, 46], [130.6, 46.9], [132.5, 47.7]]],
  ['珠江', 2, [[103.9, 25.1], [106.2, 24.9], [108, 23.9], [109.6, 23.5], [111.3, 23.5], [113.2, 23], [113.6, 22.6]]],
]

/** Cuts the corners off, twice. */
function smooth(line: Spot[], rounds = 2): Spot[] {
  // Each round replaces every inner corner by points at a quarter and three quarters of the
  // stretches beside it; only the two ends stay. (0, 0), (4, 0), (4, 4) becomes (0, 0), (1, 0),
  // (3, 0), (4, 1), (4, 3), (4, 4).
  if (!rounds)
    return line
  const part = (a: Spot, b: Spot, share: number): Spot => [a[0] + (b[0] - a[0]) * share, a[1] + (b[1] - a[1]) * share]
  // `slice(1)` shifts the index, so `line[i]` is the point before `to`.
  const cut = line.slice(1).flatMap((to, i) => [part(line[i]!, to, 0.25), part(line[i]!, to, 0.75)])
  return smooth([line[0]!, ...cut, line.at(-1)!], rounds - 1)
}

/** Adds bends to rivers and roads between two known points, always the same ones. */
function winding(line: Spot[], bend: number): Spot[] {
  return smooth(line.flatMap((from, i) => {
    const to = line[i + 1]
    if (!to)
      return [from]
    const [dx, dy] = [to[0] - from[0], to[1] - from[1]]
    // A point at `part` of the way, moved sideways in proportion to the length of the stretch.
    // From (0, 0) to (10, 0) with a bend of 0.45, `turn(0.2, 0.35)` gives (2, 1.575).
    const turn = (part: number, sway: number): Spot => [from[0] + dx * part - dy * sway * bend, from[1] + dy * part + dx * sway * bend]
    // The side of the first bend depends only on the starting point, so it looks random but is the
    // same on each run. A random number here would change the map every time.
    const way = Math.sin(from[0] * 9e4) > 0 ? 1 : -1
    return [from, turn(0.2, 0.35 * way), turn(0.4, 0.1 * way), turn(0.6, -0.3 * way), turn(0.8, -0.1 * way)]
  }))
}

/**
 * The box is measured after the bends are added, since they can reach beyond the given points.
 */
export const water = rivers.map(([name, width, line]) => ({ name, width, ...boxed(winding(flat(line), 0.45)) }))

/** Links places near each other if no third one lies in the circle between them. The result looks like a road network. */
function network(places: Seat[], reach: number): Line[] {
  // Sorting by longitude lets each place look only at the 400 on either side of it in the list
  // instead of comparing all pairs.
  const sorted = places.toSorted((a, b) => a.longitude - b.longitude)
  const lines: Line[] = []
  sorted.forEach((from, i) => {
    // A rough test in degrees that thins out the candidates; the real distance is checked below.
    const around = sorted.slice(Math.max(0, i - 400), i + 400).filter(to => to !== from && Math.abs(to.longitude - from.longitude) * 85 < reach && Math.abs(to.latitude - from.latitude) * 111 < reach)
    for (const to of around) {
      const middle: Point = { longitude: (from.longitude + to.longitude) / 2, latitude: (from.latitude + to.latitude) / 2 }
      const half = kilometres(from, to) / 2
      // Each pair comes up from both ends, and comparing the codes links it once. Places 1 km
      // apart or less get no road. For two places 100 km apart, a third one 40 km from the middle
      // prevents the link, and one at 60 km doesn't. A place in the circle is nearer to `from`
      // than `to` is, so `around` is where to look for it.
      if (from.code < to.code && half * 2 < reach && half > 0.5 && !around.some(other => other !== to && kilometres(other, middle) < half))
        lines.push(boxed(winding([project(from), project(to)], 0.16)))
    }
  })
  return lines
}

/**
 * The second argument is the longest link in kilometres. Cities and districts form separate
 * networks, so a district never stands in the way of a motorway.
 */
export const motorways = network(seats.filter(isCity), 560)
export const highways = network(seats.filter(seat => !isCity(seat)), 190)
