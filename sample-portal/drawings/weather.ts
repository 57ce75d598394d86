const sun = (x: number, y: number, size: number) => `<g transform="translate(${x} ${y}) scale(${size})">
  <path d="M0-30v-9M0 30v9M-30 0h-9M30 0h9M-21-21l-6-6M21 21l6 6M21-21l6-6M-21 21l-6 6" stroke="#ffb02e" stroke-width="6" stroke-linecap="round"/>
  <circle r="21" fill="url(#sun)"/></g>`

const cloud = (x: number, y: number, size: number, fill = 'cloud') =>
  `<path transform="translate(${x} ${y}) scale(${size})" d="M-24 22a17 17 0 0 1-2-34 22 22 0 0 1 42-5 20 20 0 0 1 6 39z" fill="url(#${fill})"/>`

const falling = (line: string, color: string) =>
  `<g stroke="${color}" stroke-width="5" stroke-linecap="round">${[30, 48, 66].map((x, i) => `<path transform="translate(${x} ${74 + i % 2 * 6})" d="${line}"/>`).join('')}</g>`

const skies: Record<string, string> = {
  sunny: sun(48, 48, 1),
  cloudy: sun(62, 32, 0.8) + cloud(50, 62, 1),
  overcast: cloud(62, 38, 0.8, 'grey') + cloud(50, 60, 1),
  rain: cloud(51, 42, 1, 'grey') + falling('M0 0l-4 10', '#4a9df8'),
  snow: cloud(51, 42, 1) + falling('M0 0v.1M-4 11v.1', '#8ab8e6'),
  sand: `<g stroke="#d9a441" stroke-width="7" stroke-linecap="round" fill="none"><path d="M16 36h46a10 10 0 1 0-10-10M16 54h58a10 10 0 1 1-10 10M16 72h28"/></g>`,
}

/** The sign of a sky, such as "weather/sunny-big.png" asks for. */
export function weatherSign(key: string): string {
  const [sky = ''] = /\w+(?=(?:-big)?\.png$)/.exec(key) ?? []
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 96 96" width="192" height="192"><defs>
  <linearGradient id="sun" x2="1" y2="1"><stop stop-color="#ffdc5c"/><stop offset="1" stop-color="#ff9a1f"/></linearGradient>
  <linearGradient id="cloud" x2="0" y2="1"><stop stop-color="#f3f8fd"/><stop offset="1" stop-color="#b5cde6"/></linearGradient>
  <linearGradient id="grey" x2="0" y2="1"><stop stop-color="#c9d4e0"/><stop offset="1" stop-color="#8fa2b7"/></linearGradient>
  </defs>${skies[sky] ?? skies.cloudy}</svg>`
}
