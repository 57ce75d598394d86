/*
 * Checks how far thumb and piece follow the finger, and which points of the movement are recorded.
 */
import { expect, it } from 'vitest'
import { SliderTrack, slideTo } from './slider'

// In the last row the piece would reach 482 and is held at 480, while the thumb stays at 470.
it.each([
  [120.5, 0, { thumb: 120.5, piece: 120.5 }],
  [700, 0, { thumb: 480, piece: 480 }],
  [-50, 12, { thumb: 0, piece: 12 }],
  [470, 12, { thumb: 470, piece: 480 }],
])('a finger that has moved by %d, with the piece starting at %d', (distance, start, positions) => {
  expect(slideTo(distance, start)).toEqual(positions)
})

it('records a point every 40 ms and always the release', () => {
  const track = new SliderTrack(78, 0, 1000)
  // Of these nine moves, just those at 40 and 80 ms come at least 40 ms after the last recorded
  // point.
  for (let t = 10; t <= 90; t += 10)
    track.move(t * 2.02, 1000 + t)
  expect(track.release(201.6, 1100)).toEqual({
    finalX: 202,
    finalY: 78,
    durationMs: 100,
    track: [{ x: 0, y: 78, t: 0 }, { x: 81, y: 78, t: 40 }, { x: 162, y: 78, t: 80 }, { x: 202, y: 78, t: 100 }],
  })
  expect(new SliderTrack(78, 0, 1000).release(0, 1000).durationMs).toBe(1)
})
