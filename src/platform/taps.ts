/** A double tap takes less. */
const restsFor = 350
const fingerWidth = 48

let last: { x: number; y: number; at: number } | undefined

export const hearTap = ({ clientX: x, clientY: y }: MouseEvent): void => void (last = { x, y, at: performance.now() })

/**
 * After work that a tap began, or a tap in its question: what lies under the finger now may have moved there, or mean the
 * opposite. So the spot is covered until a double tap is over.
 */
export function restTap(begun: number): void {
  if (!last || last.at < begun - 1000)
    return
  const cover = document.createElement('i')
  Object.assign(cover.style, {
    position: 'fixed',
    zIndex: 2147483647,
    left: `${last.x - fingerWidth / 2}px`,
    top: `${last.y - fingerWidth / 2}px`,
    width: `${fingerWidth}px`,
    height: `${fingerWidth}px`,
  })
  document.body.append(cover)
  setTimeout(() => cover.remove(), restsFor)
}
