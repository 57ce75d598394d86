/** Calculates the position of a floating ball in its window, in pixels from the upper left corner. */

export interface Size { width: number; height: number }
export interface Place { left: number; top: number }
export type Edge = 'left' | 'right' | 'top' | 'bottom'

const between = (least: number, value: number, most: number) => Math.max(least, Math.min(value, most))

export const keepInside = ({ left, top }: Place, ball: Size, room: Size): Place => ({
  left: between(0, left, room.width - ball.width),
  top: between(0, top, room.height - ball.height),
})

/** Left if both sides are equally near. */
export const nearerSide = ({ left }: Place, ball: Size, room: Size): Edge =>
  left <= room.width - left - ball.width ? 'left' : 'right'

/** The position at an edge, or `beyond` pixels past it. The ball only moves towards the edge, not along it. */
export function positionAtEdge(edge: Edge, place: Place, ball: Size, room: Size, beyond = 0): Place {
  const at = {
    left: { left: -beyond },
    right: { left: room.width - ball.width + beyond },
    top: { top: -beyond },
    bottom: { top: room.height - ball.height + beyond },
  }
  return { ...place, ...at[edge] }
}

export const touchesEdge = ({ left, top }: Place, ball: Size, room: Size): boolean =>
  Math.floor(left) <= 0 || Math.floor(top) <= 0 || Math.ceil(left + ball.width) >= room.width || Math.ceil(top + ball.height) >= room.height

/** The hidden length in pixels. Values up to 1 are a fraction of the ball's width. */
export const indentLength = (distance: number, ball: Size): number => Math.max(0, distance <= 1 ? distance * ball.width : distance)
