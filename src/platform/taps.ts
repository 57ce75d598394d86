/** A double tap takes less. */
const restsFor = 350
const fingerWidth = 48

export interface Tap { x: number; y: number; at: number; isAnswer: boolean }

let last: Tap | undefined

export function recordTap({ clientX: x, clientY: y, target }: MouseEvent): void {
  last = { x, y, at: performance.now(), isAnswer: (target as Element).closest('.layers') !== null }
}

export const lastTap = (): Tap | undefined => last

/** The tap to which the work that begins now belongs, if any does. */
export const recentTap = (): Tap | undefined => last && last.at > performance.now() - 1000 ? last : undefined

/**
 * After work that a tap began, or a tap in its question: what lies under the finger now may have moved there, or mean the
 * opposite. So the spot is covered until a double tap is over. What else was tapped meanwhile stays free.
 */
export function blockDoubleTap(begun?: Tap): void {
  const tap = begun && last?.isAnswer ? last : begun
  if (!tap)
    return
  const cover = document.createElement('i')
  Object.assign(cover.style, {
    position: 'fixed',
    zIndex: 2147483647,
    left: `${tap.x - fingerWidth / 2}px`,
    top: `${tap.y - fingerWidth / 2}px`,
    width: `${fingerWidth}px`,
    height: `${fingerWidth}px`,
  })
  document.body.append(cover)
  setTimeout(() => cover.remove(), restsFor)
}
