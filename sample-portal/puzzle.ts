import { Random } from './random'

/** The size of the slider puzzle, in the units of the app's slider. */
const width = 576
const height = 240
const pieceWidth = 96

/** A piece with a knob on its top and its right side, in a box of 96 by 76. */
const outline = 'M16 20h20a11 11 0 1 1 20 0h20v20a11 11 0 1 1 0 20v16H16z'
const outlineHeight = 76

export interface Puzzle {
  /** Where the top left corner of the piece's box belongs. */
  x: number
  y: number
  backgroundImage: string
  sliderImage: string
}

export function drawPuzzle(seed: string): Puzzle {
  const random = new Random(seed)
  const x = random.whole(140, width - pieceWidth - 10)
  const y = random.whole(8, height - outlineHeight - 8)
  const scene = drawScene(random)
  const at = `transform="translate(${x} ${y})"`
  return {
    x,
    y,
    backgroundImage: picture(width, `${scene}<path ${at} d="${outline}" fill="#0008" stroke="#fffa" stroke-width="2"/>`),
    sliderImage: picture(pieceWidth, `<clipPath id="piece"><path transform="translate(0 ${y})" d="${outline}"/></clipPath>
      <g clip-path="url(#piece)"><g transform="translate(${-x})">${scene}</g></g>
      <path transform="translate(0 ${y})" d="${outline}" fill="none" stroke="#fff" stroke-width="3"/>`),
  }
}

const picture = (wide: number, content: string) =>
  `data:image/svg+xml,${encodeURIComponent(`<svg xmlns="http://www.w3.org/2000/svg" width="${wide}" height="${height}" viewBox="0 0 ${wide} ${height}">${content}</svg>`)}`

/** Hills behind coal heaps, under one of three skies. */
function drawScene(random: Random): string {
  const [high, low, sun] = random.pick([['#7db9e8', '#fde7c5', '#fff3c4'], ['#3f5f9e', '#f3a683', '#ffd9a0'], ['#8ec5d6', '#eaf4e2', '#ffffff']])
  const hills = ['#7c93a8', '#5d7a74', '#48604f'].map((colour, i) => ridge(random, 95 + i * 30, 26, colour))
  const heaps = ['#2b2d33', '#3a3d45', '#1d1f24'].map((colour) => {
    const middle = random.whole(20, width - 20)
    const half = random.whole(70, 150)
    const top = random.whole(140, 185)
    return `<path d="M${middle - half} ${height}Q${middle - half / 3} ${top + 20} ${middle} ${top}T${middle + half} ${height}z" fill="${colour}"/>`
  })
  const lumps = Array.from({ length: 60 }, () =>
    `<circle cx="${random.whole(0, width)}" cy="${random.whole(226, height)}" r="${random.whole(4, 10)}" fill="${random.pick(['#15161a', '#44474f', '#5d616b'])}"/>`)
  return `<linearGradient id="sky" x2="0" y2="1"><stop stop-color="${high}"/><stop offset="1" stop-color="${low}"/></linearGradient>
    <rect width="${width}" height="${height}" fill="url(#sky)"/>
    <circle cx="${random.whole(60, width - 60)}" cy="${random.whole(30, 70)}" r="${random.whole(16, 28)}" fill="${sun}"/>
    ${[...hills, ...heaps, ...lumps].join('')}`
}

function ridge(random: Random, level: number, rise: number, colour: string): string {
  const points = Array.from({ length: 10 }, (_, i) => `${i * 64} ${level + random.whole(-rise, rise)}`)
  return `<path d="M0 ${height}L${points.join('L')}V${height}z" fill="${colour}"/>`
}
