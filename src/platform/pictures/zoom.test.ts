import { expect, it } from 'vitest'
import { firstView, fit, keepInside, zoomAt } from './zoom'

const stage = { width: 400, height: 800 }

it.each([
  ['wide', { width: 800, height: 400 }, { width: 400, height: 200 }, 0],
  ['small', { width: 40, height: 40 }, { width: 400, height: 400 }, 0],
  ['high, but not long', { width: 400, height: 860 }, { width: 400 * 800 / 860, height: 800 }, 0],
  ['long', { width: 800, height: 4000 }, { width: 400, height: 2000 }, 600],
])('fits a %s picture into the stage', (_, picture, fitted, top) => {
  expect(fit(picture, stage)).toEqual(fitted)
  expect(firstView(fitted, stage)).toEqual({ scale: 1, x: 0, y: top })
})

it('zooms around the finger and stops at the edges', () => {
  const fitted = { width: 400, height: 200 }
  const zoomed = zoomAt({ scale: 1, x: 0, y: 0 }, 3, { x: 100, y: 50 })
  expect(zoomed).toEqual({ scale: 3, x: -200, y: -100 })
  // Its height is still less than the stage's, so it stays in the middle.
  expect(keepInside(zoomed, fitted, stage).y).toBeCloseTo(0)
  expect(keepInside({ scale: 3, x: 900, y: 0 }, fitted, stage).x).toBe(400)
})
