/** Faces of people, and logos of shops. */
import { isWoman } from '../names'
import type { Random } from '../random'
import type { Drawing } from './svg'
import { fade, glow, path, rect, words } from './svg'

const skins = ['#f2c9a5', '#e8b48c', '#dda27a', '#f6d3b5']
const hairs = ['#1d1a1a', '#2b2320', '#3a2c26', '#4a4846']
const clothes = ['#2f5d9b', '#b5402a', '#3d7a5f', '#5a5f68', '#c2842b', '#7a3f6d', '#1f3247']
/**
 * Pairs of a light and a dark colour, in the order in which `face` reads them for the background.
 */
const grounds = [['#ffe3c2', '#ffb98a'], ['#cfe6ff', '#93c2f5'], ['#d9f2e3', '#9bd6b7'], ['#e9e2ff', '#bcaef0'], ['#ffe0e0', '#f7a8a0'], ['#eef1f5', '#b9c5d3']]

/**
 * Takes the place of the hair on the head and uses the coordinates of `face`: the dome starts at y
 * 40 and the brim ends at 99, just above the eyes at 106.
 */
const helmet = (colour: string) =>
  path('M52 92c0-34 21-52 48-52s48 18 48 52z', colour) + path('M44 90h112c5 0 5 9 0 9H44c-5 0-5-9 0-9z', colour)
  + path('M92 41h16v50H92z', '#fff', 'opacity=".35"') + path('M52 92c0-34 21-52 48-52-22 6-33 25-33 52z', '#fff', 'opacity=".2"')

/** The hair behind the head, and the hair on it. */
const womensHair: ((hair: string) => [behind: string, above: string])[] = [
  hair => [
    path('M50 112c-6-52 22-74 50-74s56 22 50 74c-1 22-6 40-12 46H62c-6-6-11-24-12-46z', hair),
    path('M58 96c2-32 20-46 42-46s40 14 42 46c-14-4-26-16-32-28-10 14-32 26-52 28z', hair),
  ],
  // A bob with a straight fringe.
  hair => [
    path('M50 134c-8-62 10-96 50-96s58 34 50 96c-12 5-24 5-30 0H80c-6 5-18 5-30 0z', hair),
    path('M58 92c-2-32 16-48 42-48s44 16 42 48c-24 5-60 5-84 0z', hair),
  ],
  // Tied up.
  hair => [
    `<circle cx="100" cy="34" r="17" fill="${hair}"/>${path('M54 112c-8-48 14-70 46-70s54 22 46 70z', hair)}`,
    path('M58 98c0-34 16-50 42-50s42 16 42 50c-4-20-18-34-42-34S62 78 58 98z', hair),
  ],
]

/**
 * Each path is drawn for the head in `face`, which spans x 60 to 140 with its top at y 52. A new
 * one has to fit that outline. Unlike the women's styles, these have no part behind the head.
 */
const mensHair = [
  'M56 92c-4-32 18-52 44-52s48 20 44 52c-5-12-9-20-14-24-20 6-42 4-58-2-7 6-12 14-16 26z',
  'M55 94c-6-36 16-56 46-55 28 0 48 20 43 55-4-14-8-22-14-27-16-10-46-10-60 0-7 6-11 14-15 27z',
  // Cropped.
  'M58 88c-2-28 16-42 42-42s44 14 42 42c-3-9-6-15-10-19-20-6-44-6-64 0-4 4-7 10-10 19z',
  'M56 92c-6-30 6-56 40-60 32-4 54 16 48 60-4-14-8-22-16-30-18 8-36 6-50-2-10 6-18 16-22 32z',
]

/** The name decides whether it is a woman's or a man's face; without one it is random. */
export function face(random: Random, name?: string): Drawing {
  // The order of the random choices is part of the result: a seed gives the same face only while
  // they stay in sequence, so a new choice placed among them changes the features chosen after it.
  const skin = random.pick(skins)
  const hair = random.pick(hairs)
  const shirt = random.pick(clothes)
  const [light, dark] = random.pick(grounds)
  const woman = name ? isWoman(name) : random.chance(0.3)
  // Only men wear a helmet, three in ten of them. Without a name that makes 0.7 × 0.3, about 21 of
  // 100 faces.
  const atWork = !woman && random.chance(0.3)
  // The first part is drawn before the shoulders and the head, the second after them, which lets
  // long hair fall behind the neck. Men have an empty first part, and a helmet replaces the
  // second.
  const [hairShape, fringe] = woman ? random.pick(womensHair)(hair) : ['', path(random.pick(mensHair), hair)]
  const beard = !woman && random.chance(0.25) ? path('M84 121c6-7 12-7 16-3 4-4 10-4 16 3-6 3-12 3-16 0-4 3-10 3-16 0z', hair) : ''
  // Half the width of the mouth: 8 draws it from x 92 to 108.
  const smile = random.number(6, 10)
  // Later entries cover earlier ones, so the head must come after the neck and before the hair and
  // eyes. The background has to stay first, because `helper` in design.ts removes it from the
  // start of the body.
  return {
    width: 200,
    height: 200,
    defs: fade('g', [light!, dark!], 'x2=".6" y2="1"') + glow('k', [[skin, 1], [skin, 1], ['#a8643c', 0.55]], 'cx=".42" cy=".38" r=".8"') + fade('s', [shirt, '#0c1420'], 'x2=".3" y2="2.4"'),
    body: [
      rect(0, 0, 200, 200, 'url(#g)'),
      hairShape,
      path('M18 214c2-42 34-58 82-58s80 16 82 58z', 'url(#s)'),
      path('M82 128h36v30c0 12-36 12-36 0z', skin) + path('M82 142c10 10 26 10 36 0v-8H82z', '#a8643c', 'opacity=".28"'),
      path('M78 156l22 20 22-20 10 4-20 32-12-12-12 12-20-32z', '#fff', 'opacity=".9"'),
      `<ellipse cx="58" cy="104" rx="7" ry="11" fill="${skin}"/><ellipse cx="142" cy="104" rx="7" ry="11" fill="${skin}"/>`,
      path('M60 94c0-30 18-42 40-42s40 12 40 42c0 32-18 50-40 50S60 126 60 94z', 'url(#k)'),
      atWork ? helmet(random.pick(['#f2a516', '#e23b23', '#f4f4f2', '#2b6fd1'])) : fringe,
      path('M74 96q8-6 16 0M110 96q8-6 16 0', 'none', `stroke="${hair}" stroke-width="3.4" stroke-linecap="round"`),
      `<circle cx="83" cy="106" r="3.6" fill="#241a16"/><circle cx="117" cy="106" r="3.6" fill="#241a16"/>`,
      random.chance(0.22) ? path('M70 106a13 11 0 1 0 26 0a13 11 0 1 0-26 0M104 106a13 11 0 1 0 26 0a13 11 0 1 0-26 0M96 104q4-3 8 0', 'none', 'stroke="#333" stroke-width="2.4"') : '',
      beard,
      path(`M${100 - smile} 126q${smile} 8 ${smile * 2} 0`, 'none', 'stroke="#9c4a35" stroke-width="3" stroke-linecap="round"'),
    ].join(''),
  }
}

const signs = [['#d9300f', '#8f1206'], ['#1c4f8f', '#0c2748'], ['#1f7a5a', '#0c3d2d'], ['#b9771a', '#6d3f08'], ['#3a3f48', '#121418'], ['#7d2f8c', '#3d1146'], ['#0e7c8a', '#063d45']]

/** The logo of a shop: the first character of its name, and the name below. The town in a company's name is left out. */
export function logo(random: Random, company = '煤'): Drawing {
  const [light, dark] = random.pick(signs)
  // Removes the shortest beginning that ends in 市, 旗 or 县, provided at least two characters stand
  // before that sign and two after it, and also a closing 有限公司. So 榆林市朔澜煤业有限公司 becomes 朔澜煤业, and
  // the large character is 朔.
  const name = company.replace(/^.{2,}?[市旗县](?=..)|有限公司$/g, '')
  // Three outlines of hills, each closed along the lower edge. The white gradient that fills them
  // is faint, so the shop's colour shows through.
  const shape = random.pick([
    'M0 152l46-44 34 26 44-52 76 74v44H0z',
    'M0 160q50-46 100-14t100-30v84H0z',
    'M0 200l60-70 40 34 38-58 62 94z',
  ])
  // Names of up to six characters are set at 25. Longer ones shrink to keep within the width:
  // eight characters give 150 / 8 = 18.75.
  return {
    width: 200,
    height: 200,
    defs: fade('g', [light!, dark!], 'x2="1" y2="1"') + fade('w', [['#fff', 0.28], ['#fff', 0.04]]),
    body: rect(0, 0, 200, 200, 'url(#g)') + path(shape, 'url(#w)') + path('M0 0h200L0 130z', '#fff', 'opacity=".07"')
      + words(name[0]!, 100, 118, 88, '#fff', 'text-anchor="middle" font-weight="700"')
      + words(name, 100, 168, Math.min(25, 150 / name.length), '#fff', 'text-anchor="middle" letter-spacing="3" opacity=".92"'),
  }
}
