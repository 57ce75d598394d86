/*
 * Draws weather icons of 128 by 128 from a few shared parts: a sun, a cloud and three places for
 * drops or flakes. The icons are put together once, when the module loads, and `sky` picks one by
 * name and adds the gradients that the parts refer to by id.
 */
import type { Drawing } from './svg'
import { fade, path } from './svg'

/**
 * Drawn for a radius of 30 and scaled from there, rays included: a radius of 22 gives a factor of
 * 0.73. The rays reach 54 from the centre before scaling, not counting their round ends.
 */
const sun = (x: number, y: number, r: number) => `<g transform="translate(${x} ${y})scale(${r / 30})">
<path d="M0-43v-11M0 43v11M-43 0h-11M43 0h11M-30-30l-8-8M30 30l8 8M30-30l8-8M-30 30l-8 8" stroke="#ffb02e" stroke-width="8" stroke-linecap="round"/>
<circle r="30" fill="url(#sun)"/></g>`

/**
 * `fill` is the id of a gradient in `sky`, not a colour.
 */
const cloud = (x: number, y: number, size: number, fill: string) =>
  path('M26 78a22 22 0 0 1 2-44 30 30 0 0 1 57-8 24 24 0 0 1 13 47 14 14 0 0 1-8 5z', `url(#${fill})`, `transform="translate(${x} ${y})scale(${size})"`)

const drops = (draw: (x: number, y: number) => string) => [[44, 104], [64, 112], [84, 104]].map(([x, y]) => draw(x!, y!)).join('')

/**
 * Parts that come later lie on top, so clouds cover the sun. The order of the keys counts too: a
 * name with both "rain" and "snow" gets rain.
 */
const skies: Record<string, string> = {
  sunny: sun(64, 64, 30),
  cloudy: sun(84, 42, 22) + cloud(6, 30, 0.95, 'cloud'),
  overcast: cloud(28, 14, 0.8, 'grey') + cloud(4, 32, 0.95, 'cloud'),
  rain: cloud(8, 14, 0.98, 'grey') + drops((x, y) => path(`M${x} ${y - 12}q7 10 0 15q-7-5 0-15z`, '#4da3f0')),
  snow: cloud(8, 14, 0.98, 'cloud') + drops((x, y) => path(`M${x - 6} ${y}h12M${x - 3} ${y - 5}l6 10M${x + 3} ${y - 5}l-6 10`, 'none', 'stroke="#7db8ec" stroke-width="2.6" stroke-linecap="round"')),
  sand: sun(64, 40, 18) + path('M16 76h72q14 0 14-11M28 90h74M16 104h56q13 0 13 10', 'none', 'stroke="#c98f3e" stroke-width="7" stroke-linecap="round"'),
}

/**
 * A name without any of the keys gets the sunny icon.
 */
export const sky = (name: string): Drawing => ({
  width: 128,
  height: 128,
  defs: fade('sun', ['#ffd54a', '#ff9d1c']) + fade('cloud', ['#fff', '#d7e5f4']) + fade('grey', ['#c4d0de', '#93a3b6']),
  body: skies[Object.keys(skies).find(one => name.includes(one)) ?? 'sunny']!,
})
