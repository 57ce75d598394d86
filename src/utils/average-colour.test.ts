/*
 * Checks the averaging on plain numbers, without a canvas.
 */
import { expect, it } from 'vitest'
import { averageOf } from './average-colour'

// Two pixels: red averages 0.5 and becomes 1, green is 15, blue 255; the alphas 0 and 255 change
// nothing.
it('rounds halves up, and ignores how opaque a pixel is', () =>
  expect(averageOf([0, 10, 255, 0, 1, 20, 255, 255])).toBe('rgb(1,15,255)'))
