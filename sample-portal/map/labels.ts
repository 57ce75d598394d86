/**
 * Decides which names a map shows. A name is left out if it would touch a more important one. This only depends on the
 * names around it, so that neighbouring tiles decide in the same way.
 */
import { escapeText } from '../drawings/svg'
import type { Spot, View } from './projection'

export interface Label {
  text: string
  at: Spot
  rank: number
  size: number
  colour: string
  bold?: boolean
  /** The colour of a dot above the name. */
  mark?: string
}

const halfWidth = ({ text, size }: Label) => text.length * size / 2 + 3
const halfHeight = ({ size, mark }: Label) => size * (mark ? 1.15 : 0.65) + 2

/** How far from the tile names are still considered, in pixels. */
export const labelMargin = 150

const mattersMore = (a: Label, b: Label) => a.rank > b.rank || (a.rank === b.rank && a.text > b.text)

export function drawLabels(view: View, labels: Label[]): string {
  const placed = labels.map(label => ({ label, spot: view.at(label.at) }))
  return placed.filter(({ label, spot: [x, y] }) => {
    if (Math.abs(x - 128) > 128 + halfWidth(label) || Math.abs(y - 128) > 128 + halfHeight(label) * 2)
      return false
    return !placed.some(({ label: other, spot }) => mattersMore(other, label)
      && Math.abs(spot[0] - x) < halfWidth(label) + halfWidth(other)
      && Math.abs(spot[1] - y) < halfHeight(label) + halfHeight(other))
  }).map(({ label: { text, size, colour, bold, mark }, spot }) => {
    const [x, y] = spot.map(Math.round)
    const [width, below] = mark ? [size * 0.34, size * 0.9] : [0, size * 0.36]
    return `${mark ? `<circle cx="${x}" cy="${y}" r="${width.toFixed(1)}" fill="${mark}" stroke="#fff" stroke-width="1.5"/>` : ''}<text x="${x}" y="${(y! + below + (mark ? size * 0.4 : 0)).toFixed(1)}" font-size="${size}" fill="${colour}"${bold ? ' font-weight="600"' : ''}>${escapeText(text)}</text>`
  }).join('')
}
