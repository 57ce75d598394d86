/** A double tap takes less. */
const restsFor = 350
const fingerWidth = 40

interface Tap { x: number; y: number; at: number }

let last: Tap | undefined
let restsUntil = 0

/** Hears every click before all others. */
export function hearTap(event: MouseEvent): void {
  const tap = { x: event.clientX, y: event.clientY, at: performance.now() }
  const isSecond = last && tap.at < restsUntil && Math.hypot(tap.x - last.x, tap.y - last.y) < fingerWidth
  if (isSecond && event.detail) { // keys and scripts don't tap twice
    event.stopImmediatePropagation()
    event.preventDefault()
  }
  else {
    last = tap
  }
}

/**
 * After work that a tap began, or answered a question of: what is under the finger now may have moved there, or mean the
 * opposite. So the spot rests for a moment.
 */
export function restTap(begun: number): void {
  if (last && last.at > begun - 1000)
    restsUntil = performance.now() + restsFor
}
