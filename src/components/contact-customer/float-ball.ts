/** Where a ball may stand in its window. All in pixels, counted from the window's upper left corner. */

export interface Size { width: number; height: number }
export interface Place { left: number; top: number }
export type Edge = 'left' | 'right' | 'top' | 'bottom'

const between = (least: number, value: number, most: number) => Math.max(least, Math.min(value, most))

export const keepInside = ({ left, top }: Place, ball: Size, room: Size): Place => ({
  left: between(0, left, room.width - ball.width),
  top: between(0, top, room.height - ball.height),
})

/** Left when the ball hangs in the middle. */
export const nearerSide = ({ left }: Place, ball: Size, room: Size): Edge =>
  left <= room.width - left - ball.width ? 'left' : 'right'

/** At an edge, or `beyond` pixels past it; the ball keeps its place along the edge. */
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

/** Up to 1 a part of the ball's width, above that pixels. */
export const indentLength = (distance: number, ball: Size): number => Math.max(0, distance <= 1 ? distance * ball.width : distance)
