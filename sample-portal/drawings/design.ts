/** Fixed pictures of the app's own design, by the names under which its screens ask for them. */
import type { Random } from '../random'
import { banner } from './banners'
import type { Drawing } from './svg'
import { fade, glow, path, rect, words } from './svg'
import { face } from './people'
import { photographAddress } from './photographs'
import { poster } from './things'

/**
 * A stroke 4 wide reaches 2 beyond its path, so a path needs that much room inside the 48 by 48
 * box.
 */
const icon = (line: string, colour = '#333', fill = 'none'): Drawing => ({
  width: 48,
  height: 48,
  body: path(line, fill, `stroke="${colour}" stroke-width="4" stroke-linecap="round" stroke-linejoin="round"`),
})

/**
 * The shoulders run to y 204, past the lower edge at 200, so that no gap shows beneath them.
 */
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

/**
 * The red veil is nearly opaque at the top, where the words stand, and fades to 0.1 below so that
 * the coal shows.
 */
const shareCard = (random: Random): Drawing => ({
  width: 500,
  height: 400,
  defs: fade('v', [['#a81305', 0.96], ['#a81305', 0.1]], 'x1="0" y1="0" x2="0" y2="1"'),
  body: `<image href="${photographAddress('wide-heap', random)}" width="500" height="400" preserveAspectRatio="xMidYMid slice"/>${rect(0, 0, 500, 400, 'url(#v)')}${words('Kalvora', 36, 92, 58, '#fff', 'font-weight="800"')}${words('看煤价 找好煤 调车运煤', 38, 140, 27, '#ffe1c9')}`,
})

/** A person from customer service, without a background. */
function helper(random: Random): Drawing {
  const figure = face(random)
  // Works only because `face` puts its background rectangle first in the body: the pattern is tied
  // to the start and takes away one element. The headset is added at the end, so it lies over the
  // hair.
  return { ...figure, body: figure.body.replace(/^<rect[^>]+>/, '') + path('M56 104a44 48 0 0 1 88 0M50 100v18M150 100v18M150 118q-2 20-34 20', 'none', 'stroke="#d81f06" stroke-width="6" stroke-linecap="round"') }
}

/** The tabs are drawn where the page expects taps. */
function claims(name: string, random: Random): Drawing {
  // "2." anywhere in the name, as in "claim-case-2.png", selects the second tab with its rows;
  // other names show the first.
  const second = name.includes('2.')
  // The label is centred on half of the width of 220, so the tab at x 24 has its text at 134. A
  // change of these positions has to be matched by the page that takes the taps.
  const tab = (x: number, label: string, chosen: boolean) =>
    rect(x, 855, 220, 74, chosen ? '#d81f06' : '#fff', 'rx="37"') + words(label, x + 110, 903, 30, chosen ? '#fff' : '#666', 'text-anchor="middle" font-weight="600"')
  // Each list has three rows because the cards are 156 apart from y 960: the third ends at 960 +
  // 312 + 136 = 1408, inside the height of 1460.
  const rows = second
    ? [['热值少了260大卡', '复检属实，按卡退差价1860元'], ['含矸超标', '整车更换，运费由商家承担'], ['粉末偏多', '补偿每吨35元，当天到账']]
    : [['等待装车超过48小时', '误工补偿600元'], ['车辆未按时到场', '平台重新派车并减免运费'], ['发票迟开', '三天内补齐，赠送优惠券']]
  return {
    width: 750,
    height: 1460,
    defs: fade('v', [['#a81305', 0.9], ['#a81305', 0.15]], 'x1="0" y1="0" x2="0" y2="1"'),
    body: `${rect(0, 0, 750, 1460, '#e7e5e2')
    }<image href="${photographAddress('wide-heap', random)}" width="750" height="800" preserveAspectRatio="xMidYMid slice"/>${rect(0, 0, 750, 800, 'url(#v)')}${
      words('赔付案例', 48, 220, 84, '#fff', 'font-weight="800"')}${words('先行赔付，说到做到', 52, 290, 36, '#ffe1c9')
    }${tab(24, '服务类', !second)}${tab(263, '煤质类', second)
    }${rows.map(([what, paid], i) => rect(24, 960 + i * 156, 702, 136, '#fff', 'rx="20"') + words(what!, 56, 1018 + i * 156, 32, '#333', 'font-weight="700"') + words(paid!, 56, 1064 + i * 156, 26, '#d81f06')).join('')}`,
  }
}

/**
 * The first pattern that matches wins, so order matters: "share-avatar.png" gives the blank
 * person, since "avatar" is tested before "share". A new pattern that overlaps a broader one
 * belongs above it.
 */
const pictures: [RegExp, (name: string, random: Random) => Drawing][] = [
  [/head-img|avatar/, nobody],
  [/null|empty/, nothingHere],
  [/ip\.png/, (_, random) => helper(random)],
  [/claim-case/, claims],
  [/rebate-intro/, (_, random) => poster('rebate', random)],
  [/purchase-statistics/, (_, random) => banner({ title: '大客户回馈 买得越多返得越多', line: '年度累计 自动升级', scene: 'chart', tone: 'red', shape: 'wide' }, random)],
  [/share/, (_, random) => shareCard(random)],
  [/filter/, () => icon('M7 9h34L28 25v14l-8-5V25z')],
  [/tick/, () => icon('M9 25l10 10 20-22', '#d81f06')],
  [/circle/, () => icon('M24 8a16 16 0 1 0 .1 0z', '#c9c9c9')],
  [/xiangxia/, () => icon('M12 19l12 12 12-12', '#999')],
  [/sl-red/, () => icon('M12 29l12-12 12 12', '#d81f06')],
]

/**
 * Returns the function that draws, not the drawing. For an unknown name it is undefined, which
 * lets `drawPicture` go on to its general list.
 */
export const designPicture = (name: string) => pictures.find(([word]) => word.test(name))?.[1]
