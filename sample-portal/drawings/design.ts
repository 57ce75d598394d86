/** Fixed pictures of the app's own design, by the names under which its screens ask for them. */
import type { Random } from '../random'
import { banner } from './banners'
import type { Drawing } from './brush'
import { fade, glow, path, rect, words } from './brush'
import { face } from './people'
import { photographAddress } from './photographs'
import { poster } from './things'

const icon = (line: string, colour = '#333', fill = 'none'): Drawing => ({
  width: 48,
  height: 48,
  body: path(line, fill, `stroke="${colour}" stroke-width="4" stroke-linecap="round" stroke-linejoin="round"`),
})

const nobody = (): Drawing => ({
  width: 200,
  height: 200,
  defs: fade('g', ['#eef1f5', '#d3dae3']),
  body: `${rect(0, 0, 200, 200, 'url(#g)')}<circle cx="100" cy="82" r="36" fill="#fff"/>${path('M30 204c2-48 30-70 70-70s68 22 70 70z', '#fff')}`,
})

const nothingHere = (): Drawing => ({
  width: 400,
  height: 300,
  defs: fade('g', ['#fff', '#e9edf2']) + glow('s', [['#000', 0.12], ['#000', 0]]),
  body: `<ellipse cx="200" cy="252" rx="130" ry="18" fill="url(#s)"/>${path('M96 132l34-44h140l34 44v104q0 10-10 10H106q-10 0-10-10z', 'url(#g)', 'stroke="#cfd6df" stroke-width="3"')}${path('M96 132h66q4 30 38 30t38-30h66', 'none', 'stroke="#cfd6df" stroke-width="3"')}${path('M160 60l-8-16M200 50V30M240 60l8-16', 'none', 'stroke="#e3b3a6" stroke-width="5" stroke-linecap="round"')}`,
})

const shareCard = (random: Random): Drawing => ({
  width: 500,
  height: 400,
  defs: fade('v', [['#a81305', 0.96], ['#a81305', 0.1]], 'x1="0" y1="0" x2="0" y2="1"'),
  body: `<image href="${photographAddress('wide-heap', random)}" width="500" height="400" preserveAspectRatio="xMidYMid slice"/>${rect(0, 0, 500, 400, 'url(#v)')}${words('Kalvora', 36, 92, 58, '#fff', 'font-weight="800"')}${words('看煤价 找好煤 调车运煤', 38, 140, 27, '#ffe1c9')}`,
})

/** Somebody of the service, without a ground. */
function helper(random: Random): Drawing {
  const figure = face(random)
  return { ...figure, body: figure.body.replace(/^<rect[^>]+>/, '') + path('M56 104a44 48 0 0 1 88 0M50 100v18M150 100v18M150 118q-2 20-34 20', 'none', 'stroke="#d81f06" stroke-width="6" stroke-linecap="round"') }
}

const pictures: [RegExp, (name: string, random: Random) => Drawing][] = [
  [/head-img|avatar/, nobody],
  [/null|empty/, nothingHere],
  [/ip\.png/, (_, random) => helper(random)],
  [/rebate-intro/, (_, random) => poster('rebate', random)],
  [/purchase-statistics/, (_, random) => banner({ title: '大客户回馈 买得越多返得越多', line: '年度累计 自动升级', scene: 'chart', tone: 'red', shape: 'wide' }, random)],
  [/share/, (_, random) => shareCard(random)],
  [/filter/, () => icon('M7 9h34L28 25v14l-8-5V25z')],
  [/tick/, () => icon('M9 25l10 10 20-22', '#d81f06')],
  [/circle/, () => icon('M24 8a16 16 0 1 0 .1 0z', '#c9c9c9')],
  [/xiangxia/, () => icon('M12 19l12 12 12-12', '#999')],
  [/sl-red/, () => icon('M12 29l12-12 12 12', '#d81f06')],
]

export const designPicture = (name: string) => pictures.find(([word]) => word.test(name))?.[1]
