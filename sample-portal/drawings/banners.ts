/** Banners: a few words with a photograph or a drawing. */
import type { BannerText } from './banner-texts'
import type { Random } from '../random'
import type { Drawing } from './svg'
import { fade, glow, path, rect, words } from './svg'
import { photographAddress } from './photographs'

/**
 * "deep" and "bright" make the background gradient, and "deep" also covers the photograph behind
 * the words. "glint" colours the title's second row and parts of the drawings.
 */
const tones: Record<BannerText['tone'], [deep: string, bright: string, glint: string]> = {
  red: ['#a81305', '#ea4a1a', '#ffd9a8'],
  ember: ['#5f1804', '#d9560c', '#ffc46b'],
  night: ['#0a1730', '#27518f', '#9cc8ff'],
  steel: ['#123049', '#2f7ca8', '#b7e2f5'],
  gold: ['#6b3d05', '#d5942a', '#ffe7b0'],
  pine: ['#08362c', '#1f8565', '#b5f0d5'],
}

/**
 * A scene needs either a place here or a drawing in "pictures". The cast in banner() hides a
 * missing one from the type check, and the call would then fail.
 */
const photographed = ['heap', 'mine', 'truck', 'loader', 'yard', 'fire']

/** The wide photographs of these scenes are mirrored: their subject is on the left, where the words would cover it. */
const mirrored = ['truck', 'loader']

/**
 * Heights on the chart, not amounts: y grows downwards, so falling numbers draw a rising line.
 */
const price = [118, 112, 120, 98, 104, 84, 90, 66, 74, 52, 58, 34]

/** Drawn on a field of 300 × 200. */
const pictures = {
  // A bar is 12 wide and starts 6 left of its point, so it is centred under it. Its top at y + 62
  // and height of 128 - y put its foot at 190 for any y. The two circles mark the last point: x =
  // 20 + 11 × 24 = 284 and y = 34 + 30 = 64, so they must move when the prices change. The fill
  // "under" is defined in banner().
  chart: (glint: string) => {
    const line = price.map((y, i) => `${i ? 'L' : 'M'}${20 + i * 24} ${y + 30}`).join('')
    return `${[40, 80, 120, 160].map(y => path(`M14 ${y}h276`, 'none', 'stroke="#fff" opacity=".14"')).join('')
      + price.map((y, i) => rect(14 + i * 24, y + 62, 12, 128 - y, glint, 'rx="3" opacity=".28"')).join('')
      + path(`${line}V190H20z`, 'url(#under)') + path(line, 'none', `stroke="${glint}" stroke-width="5" stroke-linejoin="round" stroke-linecap="round"`)
    }<circle cx="284" cy="64" r="9" fill="#fff"/><circle cx="284" cy="64" r="18" fill="#fff" opacity=".25"/>`
  },
  // Each pair is the tip of a pin, and the pin rises 44 above it.
  map: (glint: string) =>
    path('M30 150L90 60l70 40 60-70 60 50M60 180l60-70 90 30 70-50', 'none', `stroke="${glint}" stroke-width="5" opacity=".6"`)
    + [[90, 60], [160, 100], [220, 30], [120, 110], [210, 140]].map(([x, y]) => path(`M${x} ${y}c-22-28-12-44 0-44s22 16 0 44z`, '#fff')).join(''),
  laboratory: (glint: string) => {
    // x and y place the flask's own origin, and size scales glass and liquid together around it.
    const flask = (x: number, y: number, size: number, liquid: string) =>
      `<g transform="translate(${x} ${y})scale(${size})">${path('M-14-60h28M-9-60v44l-38 66q-6 14 10 14h74q16 0 10-14L9-16v-44', '#fff', 'fill-opacity=".16" stroke="#fff" stroke-width="5" stroke-linejoin="round" stroke-linecap="round"')}${path('M-28 20h56l18 32q4 8-6 8h-80q-10 0-6-8z', liquid)}</g>`
    return flask(100, 116, 1.1, glint) + flask(214, 132, 0.8, '#ffb347')
      + [[150, 40, 7], [168, 62, 5], [136, 66, 4], [236, 44, 6]].map(([x, y, r]) => `<circle cx="${x}" cy="${y}" r="${r}" fill="#fff" opacity=".5"/>`).join('')
  },
  // The person in the middle is larger and comes last, so it covers the shoulders of the two
  // beside it. Within a person the helmet follows the head for the same reason.
  people: (glint: string) => [[62, 128, 0.82, '#f0c19a'], [238, 128, 0.82, '#e3ae83'], [150, 112, 1.1, '#f3cba6']].map(([x, y, size, skin]) =>
    `<g transform="translate(${x} ${y})scale(${size})">${path('M-52 74c2-36 22-48 52-48s50 12 52 48z', '#fff', 'opacity=".92"')}${path('M-12 26l12 16 12-16z', glint)}<circle r="27" cy="-2" fill="${skin}"/>${path('M-30-6c0-24 14-34 30-34s30 10 30 34z', '#f2a516')}${path('M-36-6h72v6h-72z', '#d98c07')}</g>`).join(''),
}

/**
 * Lays out one banner: colours and size come from the text's tone and shape, and "random" serves
 * the choice of photograph. Tall banners have the words above the picture, the others have them on
 * the left.
 */
export function banner({ title, line, scene, tone, shape }: BannerText, random: Random): Drawing {
  const [deep, bright, glint] = tones[tone]
  const [width, height] = { wide: [702, 240], high: [702, 280], tall: [340, 432], page: [702, 470] }[shape] as [number, number]
  const isPhotograph = photographed.includes(scene)
  const [first, rest] = title.split(' ')
  const tall = shape === 'tall'
  const size = tall ? 50 : shape === 'page' ? 54 : 46
  // The baseline of the title, from which the other rows are measured. At 702 × 240 it is 96, the
  // second row follows at about 149 and the small line at about 189.
  const top = tall ? 74 : height * 0.4
  const left = tall ? 28 : 40

  const behind = () => {
    // Outside tall banners the photograph leaves the left 12% free, about 84 of 702, where the
    // background shows under the words.
    const place = tall ? { x: 0, width } : { x: width * 0.12, width: width * 0.88 }
    // Flips the photograph within its own box: x becomes 2 × place.x + width - x, so the left edge
    // at 84.24 lands on 702 and the right edge on 84.24.
    const turn = !tall && mirrored.includes(scene) ? ` transform="matrix(-1 0 0 1 ${place.x * 2 + place.width} 0)"` : ''
    // Tall banners take ordinary photographs, with "lump-60" for a heap; the others take those
    // named "wide-…".
    const address = photographAddress(tall ? scene.replace('heap', 'lump-60') : `wide-${scene}`, random)
    return `<image href="${address}" x="${place.x}" width="${place.width}" height="${height}" preserveAspectRatio="xMidYMid slice"${turn}/>`
  }
  // The field of 300 × 200 keeps 30 free on the right and is centred in height: at 702 × 240 it
  // starts at 372, 20. In a tall banner it starts at 205, below the words.
  const drawn = isPhotograph
    ? ''
    : `<g transform="${tall ? 'translate(20 205)' : `translate(${width - 330} ${height / 2 - 100})`}">${pictures[scene as keyof typeof pictures](glint)}</g>`

  // Later parts of the body cover earlier ones, so the veil must come after the photograph and
  // before the words. It fades from almost solid behind the words to clear over the subject.
  return {
    width,
    height,
    defs: fade('deep', [deep, bright], tall ? 'x1="0" x2=".5" y2="1"' : 'x2="1" y2=".5"')
      + fade('veil', [[deep, 0.97], [deep, 0.9], [bright, 0.42], [bright, 0]], tall ? 'x2="0" y2=".8"' : 'x2=".92" y2="0"')
      + fade('under', [[glint, 0.4], [glint, 0]]) + glow('shine', [[glint, 0.5], [glint, 0]]),
    body: [
      rect(0, 0, width, height, 'url(#deep)'),
      isPhotograph ? behind() : '',
      isPhotograph ? rect(0, 0, width, height, 'url(#veil)') : `<circle cx="${width * 0.82}" cy="${height * 0.1}" r="${height * 0.8}" fill="url(#shine)"/>`,
      path(`M0 ${height}L${width * 0.34} ${height * 0.72} ${width * 0.62} ${height}z`, '#fff', 'opacity=".05"'),
      drawn,
      words(first!, left, top, size, '#fff', 'font-weight="800" letter-spacing="1"'),
      rest ? words(rest, left, top + size * 1.16, size * 0.86, glint, 'font-weight="700" letter-spacing="1"') : '',
      tall
        ? words(line, left, top + 40, 22, '#fff', 'opacity=".9"')
        : words(line, left, top + (rest ? size * 2.02 : size), shape === 'page' ? 27 : 23, '#fff', 'opacity=".88"'),
    ].join(''),
  }
}
