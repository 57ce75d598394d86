/** Broken coal: blocks cut by random planes, turned, lit from the upper left and seen from slightly above. */
import type { Dice } from './brush'

/**
 * x, y and z; for a finished lump they run right, down and towards the eye.
 */
type Vec = [number, number, number]
const dot = (a: Vec, b: Vec) => a[0] * b[0] + a[1] * b[1] + a[2] * b[2]
const cross = (a: Vec, b: Vec): Vec => [a[1] * b[2] - a[2] * b[1], a[2] * b[0] - a[0] * b[2], a[0] * b[1] - a[1] * b[0]]
const minus = (a: Vec, b: Vec): Vec => [a[0] - b[0], a[1] - b[1], a[2] - b[2]]
/**
 * A vector of length zero stays zero, as `|| 1` keeps the division from giving NaN.
 */
const unit = (a: Vec): Vec => {
  const length = Math.hypot(...a) || 1
  return [a[0] / length, a[1] / length, a[2] / length]
}

/**
 * One flat side of a convex block: a normal of length 1 pointing outwards, and the corners in
 * order around the outline, the last joined to the first.
 */
interface Face { normal: Vec; corners: Vec[] }

/**
 * `half` holds half the size along each axis, with the centre at the origin. Taking u and v as the
 * next two axes in turn gives the corners of opposite sides the same direction of travel when seen
 * from outside, once one of them is reversed.
 */
function box(half: Vec): Face[] {
  const faces: Face[] = []
  for (const axis of [0, 1, 2]) {
    for (const side of [-1, 1]) {
      const [u, v] = [(axis + 1) % 3, (axis + 2) % 3]
      const corners = [[-1, -1], [1, -1], [1, 1], [-1, 1]].map(([a, b]) => {
        const corner: Vec = [0, 0, 0]
        corner[axis] = side * half[axis]!
        corner[u] = a! * half[u]!
        corner[v] = b! * half[v]!
        return corner
      })
      const normal: Vec = [0, 0, 0]
      normal[axis] = side
      faces.push({ normal, corners: side > 0 ? corners : corners.reverse() })
    }
  }
  return faces
}

/** Takes away what lies beyond the plane and closes the cut with a new face. */
function cut(faces: Face[], normal: Vec, distance: number): Face[] {
  // Collects the points where the plane crosses the block's edges. Neighbouring faces share an
  // edge, so a crossing normally turns up twice here.
  const edge: Vec[] = []
  const kept: Face[] = []
  for (const face of faces) {
    const corners: Vec[] = []
    face.corners.forEach((from, i) => {
      const to = face.corners[(i + 1) % face.corners.length]!
      // Signed distances from the plane, true to scale because the normal has length 1; negative
      // is the side that stays.
      const a = dot(from, normal) - distance
      const b = dot(to, normal) - distance
      if (a <= 0)
        corners.push(from)
      if (a < 0 !== b < 0) {
        // One of a and b is below zero and the other isn't, so the divisor can't be zero. With a =
        // -2 and b = 6, t is 0.25, a quarter of the way to `to`.
        const t = a / (a - b)
        const point = from.map((value, k) => value + (to[k]! - value) * t) as Vec
        corners.push(point)
        edge.push(point)
      }
    })
    if (corners.length > 2)
      kept.push({ normal: face.normal, corners })
  }
  if (edge.length > 2) {
    // The cut through a convex block is convex, so its average point lies inside, and sorting by
    // the angle around it puts the points in outline order.
    const middle = edge.reduce<Vec>((sum, p) => [sum[0] + p[0] / edge.length, sum[1] + p[1] / edge.length, sum[2] + p[2] / edge.length], [0, 0, 0])
    const right = unit(minus(edge[0]!, middle))
    const up = cross(normal, right)
    const angle = (p: Vec) => Math.atan2(dot(minus(p, middle), up), dot(minus(p, middle), right))
    edge.sort((a, b) => angle(a) - angle(b))
    // After sorting, the two copies of a point are usually neighbours, so an odd one only stays if
    // it is more than 0.01 from its predecessor.
    kept.push({ normal, corners: edge.filter((p, i) => i % 2 === 0 || edge.length < 5 || Math.hypot(...minus(p, edge[i - 1]!)) > 0.01) })
  }
  return kept
}

/**
 * Turns about the y axis, then x, then z. Normals take the same turn as the corners and keep their
 * length, so the lighting can use them directly.
 */
function turned(faces: Face[], dice: Dice): Face[] {
  const [a, b, c] = [dice() * 6.3, dice.between(-0.7, 0.7), dice.between(-0.5, 0.5)]
  const turn = ([x, y, z]: Vec): Vec => {
    [x, z] = [x * Math.cos(a) + z * Math.sin(a), z * Math.cos(a) - x * Math.sin(a)];
    [y, z] = [y * Math.cos(b) - z * Math.sin(b), z * Math.cos(b) + y * Math.sin(b)];
    [x, y] = [x * Math.cos(c) - y * Math.sin(c), y * Math.cos(c) + x * Math.sin(c)]
    return [x, y, z]
  }
  return faces.map(face => ({ normal: turn(face.normal), corners: face.corners.map(turn) }))
}

/** The eye looks down along -z and stands above the heap; y points down, as in the picture. */
const light = unit([-0.5, -0.85, 0.55])
const gloss = unit([-0.25, -0.75, 0.75])

/** One lump about `size` across, its faces painted with the tones `url(#t0)` (dark) to `url(#t9)` (bright). */
export function lump(dice: Dice, size: number, edges = 5): string {
  const half = size / 2
  let faces = box([half, half * dice.between(0.6, 0.9), half * dice.between(0.65, 1)])
  // The planes keep their distance from the centre, so a lump is never cut away altogether.
  for (let i = 0; i < edges; i++)
    faces = cut(faces, unit([dice.between(-1, 1), dice.between(-1, 1), dice.between(-1, 1)]), half * dice.between(0.62, 0.95))
  return turned(faces, dice)
    .filter(face => face.normal[2] > 0.04)
    .map((face) => {
      const lit = Math.max(0, dot(face.normal, light))
      // The high power keeps the shine to faces close to `gloss`: 0.9 gives about 0.23, but 0.8
      // only 0.04.
      const shine = Math.max(0, dot(face.normal, gloss)) ** 14
      const tone = Math.min(9, Math.round(lit * 5 + shine * 5 + dice.between(-0.5, 0.7)))
      // Leaving out z is enough to project the lump. It is convex, so the faces towards the eye
      // don't overlap and need no sorting.
      const points = face.corners.map(([x, y]) => [Math.round(x), Math.round(y)] as const)
      // Steps are taken between rounded points, so rounding errors don't add up. The corners (3,
      // 4), (8, 2) and (6, 9) become "M3 4l5-2-2 7".
      const line = points.map(([x, y], i) => i === 0 ? `M${x} ${y}l` : `${x - points[i - 1]![0]} ${y - points[i - 1]![1]}`).join(' ').replace('l ', 'l').replaceAll(' -', '-')
      return `<path d="${line}z" fill="url(#t${Math.max(0, tone)})"/>`
    })
    .join('')
}
