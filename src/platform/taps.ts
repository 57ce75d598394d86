/** In ms; a double tap is shorter. */
const blockedFor = 350
const fingerWidth = 48

export interface Tap {
  x: number
  y: number
  at: number
  /** The tap was in a dialog or another layer above the pages. */
  isAnswer: boolean
}

let last: Tap | undefined

export function recordTap({ clientX: x, clientY: y, target }: MouseEvent): void {
  last = { x, y, at: performance.now(), isAnswer: (target as Element).closest('.layers') !== null }
}

export const lastTap = (): Tap | undefined => last

/** The tap that probably started the current work: the latest one, if it was less than a second ago. */
export const recentTap = (): Tap | undefined => last && last.at > performance.now() - 1000 ? last : undefined

/**
 * Ignores further taps on the same spot until a double tap would be over. After the work that a tap has started, another button
 * may have moved there, or the same button may now do the opposite. `begun` is that tap; if the user has answered a dialog since
 * then, the spot of the answer is blocked instead. The rest of the screen keeps taking taps.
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
  setTimeout(() => cover.remove(), blockedFor)
}
