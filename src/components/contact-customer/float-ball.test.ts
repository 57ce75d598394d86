import { expect, it } from 'vitest'
import { indentLength, keepInside, nearerSide, positionAtEdge, touchesEdge } from './float-ball'

const room = { width: 390, height: 800 }
const ball = { width: 98, height: 98 }

it.each([
  [{ left: -20, top: 900 }, { left: 0, top: 702 }],
  [{ left: 300, top: -1 }, { left: 292, top: 0 }],
  [{ left: 100, top: 100 }, { left: 100, top: 100 }],
])('keeps a ball at %o inside', (place, inside) => expect(keepInside(place, ball, room)).toEqual(inside))

it('goes to the nearer side, or to the left if both are equally near', () => {
  expect([145, 146, 147].map(left => nearerSide({ left, top: 0 }, ball, room))).toEqual(['left', 'left', 'right'])
})

it.each([
  ['left', { left: -68, top: 300 }],
  ['right', { left: 360, top: 300 }],
  ['top', { left: 100, top: -68 }],
  ['bottom', { left: 100, top: 770 }],
] as const)('hides behind the %s edge', (edge, place) => expect(positionAtEdge(edge, { left: 100, top: 300 }, ball, room, 68)).toEqual(place))

it('hides a fraction of the ball or a number of pixels', () => {
  expect([0.5, 1, 68, -3].map(distance => indentLength(distance, ball))).toEqual([49, 98, 68, 0])
})

it('recognises a ball at an edge, even if it is a fraction of a pixel away', () => {
  expect([{ left: 291.4, top: 300 }, { left: 0.6, top: 300 }, { left: 100, top: 300 }].map(place => touchesEdge(place, ball, room))).toEqual([true, true, false])
})
