/** Small helpers for drawings. */

export interface Drawing {
  width: number
  height: number
  /**
   * Markup without the outer svg element; it refers to gradients in `defs` as `url(#id)`.
   */
  body: string
  defs?: string
}

/**
 * The view box equals the size, so one unit in `body` is one pixel. Both `body` and `defs` go in
 * as they are, so text has to be escaped before.
 */
export const toSvg = ({ width, height, body, defs = '' }: Drawing) =>
  `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" viewBox="0 0 ${width} ${height}"><defs>${defs}</defs>${body}</svg>`

/**
 * "<" becomes "&#60;". A single pass replaces all four characters, so the "&" of a new reference
 * isn't escaped again.
 */
export const escapeText = (text: string) =>
  text.replace(/[&<>"]/g, letter => `&#${letter.charCodeAt(0)};`)

type Stop = string | [colour: string, opacity: number]
/**
 * Spreads the colours evenly: three get the offsets 0, 0.5 and 1. It takes at least two, because
 * the offset is divided by their number less one.
 */
const stops = (colours: Stop[]) => colours.map((stop, i) => {
  const [colour, opacity] = typeof stop === 'string' ? [stop, 1] : stop
  return `<stop offset="${+(i / (colours.length - 1)).toFixed(2)}" stop-color="${colour}"${opacity < 1 ? ` stop-opacity="${opacity}"` : ''}/>`
}).join('')

/** A gradient from top to bottom, or along the given direction. */
export const fade = (id: string, colours: Stop[], direction = 'x2="0" y2="1"') =>
  `<linearGradient id="${id}" ${direction}>${stops(colours)}</linearGradient>`

export const glow = (id: string, colours: Stop[], place = '') =>
  `<radialGradient id="${id}" ${place}>${stops(colours)}</radialGradient>`

export const rect = (x: number, y: number, width: number, height: number, fill: string, more = '') =>
  `<rect x="${x}" y="${y}" width="${width}" height="${height}" fill="${fill}"${more && ` ${more}`}/>`

export const path = (line: string, fill: string, more = '') =>
  `<path d="${line}" fill="${fill}"${more && ` ${more}`}/>`

/**
 * `y` is the baseline of the text, not its top.
 */
export const words = (text: string, x: number, y: number, size: number, fill: string, more = '') =>
  `<text x="${x}" y="${y}" font-size="${size}" fill="${fill}" font-family="PingFang SC,Noto Sans CJK SC,Microsoft YaHei,sans-serif"${more && ` ${more}`}>${escapeText(text)}</text>`
