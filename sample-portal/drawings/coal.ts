/** Heaps of coal, from hand-sized lumps to powder. */
import type { Dice, Drawing } from './brush'
import { fade, glow, rect } from './brush'
import { lump } from './rocks'

/** The tones of broken coal, dark to bright, in cool and in warm light. */
const daylight = ['#060709', '#0c0e11', '#14171b', '#1e2227', '#2a2f35', '#3a4047', '#4d545b', '#636a72', '#7d858d', '#9aa2aa']
const evening = ['#070606', '#0f0d0c', '#191614', '#25211e', '#322d29', '#433c37', '#574e47', '#6f655b', '#8c8073', '#ada08f']

/**
 * Gradient `t0` to `t9` each run from the next brighter tone to the next darker one. The limits 0
 * and 9 keep the ends inside a list of ten: `t0` uses tones 1 and 0, `t9` tones 9 and 8.
 */
function tones(colours: string[]) {
  return colours.map((colour, i) =>
    fade(`t${i}`, [colours[Math.min(9, i + 1)]!, colours[Math.max(0, i - 1)]!], 'x2=".7" y2="1"')).join('')
}

/**
 * Opacity becomes 1.6 × red - 0.75, so noise with red below about 0.47 vanishes and only light
 * specks remain.
 */
const grain = '<filter id="grain" x="0" y="0" width="1" height="1"><feTurbulence type="fractalNoise" baseFrequency=".35 .5" numOctaves="2"/><feColorMatrix values="0 0 0 0 .8 0 0 0 0 .8 0 0 0 0 .8 1.6 0 0 0 -.75"/></filter>'

export function heap(dice: Dice, size: number, noise: boolean): Drawing {
  const long = size > 70 ? 7 : 14
  const rocks = Array.from({ length: 10 }, (_, i) =>
    `<g id="r${i}"><ellipse cx="5" cy="12" rx="50" ry="42" opacity=".5"/>${lump(dice, 96, dice.whole(3, 5))}</g>`)
  const rows = Array.from({ length: 5 }, (_, i) => {
    let x = 0
    let row = ''
    for (let k = 0; k < long; k++) {
      row += `<use href="#r${dice.whole(0, 9)}" x="${Math.round(x)}" y="${dice.whole(-18, 18)}"/>`
      x += dice.between(55, 76)
    }
    return `<g id="s${i}">${row}</g>`
  })
  let body = rect(0, 0, 400, 400, '#08090b')
  let last = -1
  for (let y = -10; y < 420;) {
    // Stones grow towards the bottom, which gives depth: with size 88 the scale is 0.7 at y 0 and
    // 1.2 at y 400.
    const scale = size * (0.7 + 0.5 * (y / 400)) / 88
    let strip = dice.whole(0, 4)
    // The same strip twice running would show as a pattern, so a repeat moves on to the next, and
    // 4 to 0.
    if (strip === last)
      strip = (strip + 1) % 5
    last = strip
    // Starting left of the edge by a random amount covers the margin and keeps the joints of the
    // rows from lining up.
    for (let x = -dice.between(0.2, 3) * 66 * scale; x < 420; x += long * 65 * scale)
      body += `<use href="#s${strip}" transform="translate(${Math.round(x)} ${Math.round(y)})scale(${scale.toFixed(2)})"/>`
    y += scale * 44
  }
  if (noise)
    body += rect(0, 0, 400, 400, '#fff', 'filter="url(#grain)" opacity=".25"')
  body += rect(0, 0, 400, 400, 'url(#sun)') + rect(0, 0, 400, 400, 'url(#dusk)')
  return {
    width: 400,
    height: 400,
    defs: tones(dice() < 0.5 ? daylight : evening) + grain
      + glow('sun', [['#fff3dc', 0.28], ['#fff3dc', 0]], 'cx=".25" cy=".1" r=".8"')
      + glow('dusk', [['#000', 0], ['#000', 0], ['#000', 0.5]], 'cx=".45" cy=".4" r=".8"')
      + rocks.join('') + rows.join(''),
    body,
  }
}
