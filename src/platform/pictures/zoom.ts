/* Calculates size and position of a picture on its stage. Lengths are in pixels, and points are relative to the stage's centre. */

export interface Size { width: number; height: number }
export interface Spot { x: number; y: number }
export interface View extends Spot { scale: number }

/**
 * From this ratio of height to width on, a picture is read from top to bottom, like a price table, and isn't shrunk to the
 * screen's height.
 */
const longFrom = 2.2

/** The picture's size without zoom. It fits into the stage; a long picture is as wide as the stage. */
export function fit(picture: Size, stage: Size): Size {
  const toWidth = stage.width / picture.width
  const isLong = picture.height / picture.width >= longFrom
  const scale = isLong ? toWidth : Math.min(toWidth, stage.height / picture.height)
  return { width: picture.width * scale, height: picture.height * scale }
}

/** How far the picture can be moved to each side until its edge meets the stage's. */
export function maxOffset(fitted: Size, stage: Size, scale: number): Spot {
  return {
    x: Math.max(0, (fitted.width * scale - stage.width) / 2),
    y: Math.max(0, (fitted.height * scale - stage.height) / 2),
  }
}

export function keepInside(view: View, fitted: Size, stage: Size): View {
  const { x, y } = maxOffset(fitted, stage, view.scale)
  return { scale: view.scale, x: clamp(view.x, -x, x), y: clamp(view.y, -y, y) }
}

/** The view before the user moves anything. A long picture starts at its top. */
export function firstView(fitted: Size, stage: Size): View {
  return { scale: 1, x: 0, y: maxOffset(fitted, stage, 1).y }
}

/** Zooms around `spot`: the part of the picture under it stays there. */
export function zoomAt(view: View, scale: number, spot: Spot): View {
  const growth = scale / view.scale
  return { scale, x: spot.x - (spot.x - view.x) * growth, y: spot.y - (spot.y - view.y) * growth }
}

export function clamp(value: number, least: number, most: number): number {
  return Math.min(most, Math.max(least, value))
}
