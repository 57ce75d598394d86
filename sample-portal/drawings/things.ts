/** Goods of the mall other than coal and maps, the app's start picture, and posters. */
import type { Random } from '../random'
import type { Drawing } from './svg'
import { fade, glow, path, rect, words } from './svg'
import { photographAddress } from './photographs'

/**
 * With this, the x of a text is its middle instead of its start.
 */
const centred = 'text-anchor="middle"'

/**
 * The stage for a single product: backdrop, then the shadow on the floor, then `body` over both.
 * The ids `room`, `shade` and `shine` are taken here, so the gradients in `defs` need others.
 * Callers pass `undefined` for the colours to keep the default and still reach `defs`.
 */
const studio = (body: string, colours: [string, string] = ['#f7f8fa', '#cfd6df'], defs = ''): Drawing => ({
  width: 480,
  height: 480,
  defs: glow('room', colours, 'cx=".5" cy=".42" r=".75"') + glow('shade', [['#000', 0.35], ['#000', 0]]) + fade('shine', [['#fff', 0.5], ['#fff', 0]], 'x2="1" y2="0"') + defs,
  body: `${rect(0, 0, 480, 480, 'url(#room)')}<ellipse cx="240" cy="404" rx="170" ry="26" fill="url(#shade)"/>${body}`,
})

/**
 * Later shapes cover earlier ones, so the label and its words come after the can. The can reaches
 * from x = 136 to 310, which puts the middle of the label and its words at 223.
 */
export const antifreeze = () => studio(
  path('M150 150h120l40 44v200q0 14-14 14H150q-14 0-14-14V164q0-14 14-14z', 'url(#can)') + path('M176 118h54v36h-54z', '#1c4f8f') + rect(170, 100, 66, 26, '#e23b23', 'rx="5"')
  + path('M262 178l32 34v46h-32z', '#f4f7fb', 'opacity=".65"') + rect(154, 232, 138, 120, '#fff', 'rx="6"') + rect(154, 232, 138, 34, '#e23b23', 'rx="6"')
  + words('防冻液', 223, 258, 24, '#fff', `${centred} font-weight="700"`) + words('-30℃', 223, 318, 44, '#1c4f8f', `${centred} font-weight="800"`) + words('25 升', 223, 342, 16, '#666', centred)
  + rect(142, 156, 22, 244, 'url(#shine)'),
  undefined,
  fade('can', ['#4f9be8', '#1a5bb0'], 'x2="1" y2=".3"'),
)

/**
 * The drum spans x = 128 to 352 around the middle at 240. Its two hoops use the same curve as the
 * bottom edge, so that they seem to run around it.
 */
export const barrel = () => studio(
  `${path('M128 130q112-34 224 0v250q-112 34-224 0z', 'url(#can)')}<ellipse cx="240" cy="130" rx="112" ry="24" fill="#8fd6b2"/><ellipse cx="240" cy="130" rx="98" ry="18" fill="#2c8a61"/>${
    [200, 300].map(y => path(`M128 ${y}q112 34 224 0v9q-112 34-224 0z`, '#0f4d35', 'opacity=".5"')).join('')
  }${words('抑尘剂', 240, 268, 42, '#fff', `${centred} font-weight="800"`)}${words('结壳型 200kg', 240, 296, 18, '#d8f5e6', centred)}${path('M142 142q14-6 24-8v256q-14-2-24-6z', '#fff', 'opacity=".22"')}`,
  undefined,
  fade('can', ['#35a274', '#156144'], 'x2="1" y2="0"'),
)

/**
 * Four folded layers from the bottom up, each 44 higher and 12 narrower than the one before. The
 * start moves right by 6 each time, which keeps them centred: the last starts at x = 122 and is
 * 236 wide, so its middle is 240 again. The sine lowers the middle eyelets by up to about 11,
 * following the sag of the lowest layer.
 */
export const tarpaulin = () => studio(
  [0, 1, 2, 3].map(i => path(`M${104 + i * 6} ${352 - i * 44}q136 26 ${272 - i * 12} 0v40q-136 26-${272 - i * 12} 0z`, `url(#cloth${i % 2})`)).join('')
  + [0, 1, 2, 3, 4, 5].map(i => `<circle cx="${142 + i * 40}" cy="${378 + Math.sin(i / 5 * Math.PI) * 12}" r="6" fill="#c9b26a" stroke="#7a6a35" stroke-width="2"/>`).join('')
  + path('M170 208q70-26 140 0l-8-32q-62-18-124 0z', '#e8a11f') + words('加厚防雨', 240, 200, 20, '#5b3a05', `${centred} font-weight="700"`),
  undefined,
  fade('cloth0', ['#3d7a4f', '#1f4a2e']) + fade('cloth1', ['#4a8d5d', '#28583a']),
)

/**
 * `poster` looks for these keys anywhere in a path and takes the first in this order, so a new key
 * mustn't occur in the paths of other posters. Each item is a heading and a line of text.
 */
const posters = {
  promise: {
    title: '买煤放心 四重保障',
    items: [['保煤质', '到场复检，热值不足按卡退差价'], ['保价格', '下单即锁价，调价不影响已付订单'], ['保调车', '平台找车，二十四小时内到矿'], ['保售后', '亏吨、掺杂先行赔付']],
  },
  strengths: {
    title: '这批煤 好在哪里',
    items: [['火力旺', '点火快，火苗高，一炉顶一夜'], ['灰分低', '烧得透，少掏灰，不结渣'], ['块形匀', '过筛装车，粉末少'], ['硫分低', '无呛味，民用更安心']],
  },
  rebate: {
    title: '大客户回馈',
    items: [['累计吨位', '每成交十吨煤得一分，全年累计'], ['七级权益', '分数越高，返利比例越高'], ['专属服务', '铂金以上配专属煤管家'], ['年底兑现', '返利发优惠券，可抵货款']],
  },
  steps: {
    title: '从下单到收煤',
    items: [['选煤下单', '确认品种、车数和收货地址'], ['排队装车', '实时看装车视频和过磅单'], ['在途跟踪', '司机位置、预计到达一目了然'], ['验收结算', '过磅复检，按实际吨位结算']],
  },
}

/** The picture that the app shows while it starts. The words are in the middle, since narrow screens cut off the sides, and wide ones the top and the bottom. */
export const openScreen = (_: string, random: Random): Drawing => ({
  width: 750,
  height: 1624,
  defs: fade('veil', [['#1a0d08', 0.55], ['#1a0d08', 0.25], ['#1a0d08', 0.9]]) + fade('way', ['#ea5a22', '#c81d06'], 'x2="1" y2="1"'),
  body: `<image href="${photographAddress('lump-big', random)}" width="750" height="1624" preserveAspectRatio="xMidYMid slice"/>${rect(0, 0, 750, 1624, 'url(#veil)')}${
    words('每日煤价', 375, 600, 108, '#fff', `${centred} font-weight="800" letter-spacing="6"`)}${words('早八点半更新', 375, 712, 60, '#ffb36b', `${centred} font-weight="700" letter-spacing="4"`)}${
    words('近200家煤矿 · 一手报价', 375, 790, 34, '#fff', centred)}${rect(215, 1160, 320, 92, 'url(#way)', 'rx="46"')}${words('看今日报价', 375, 1219, 38, '#fff', `${centred} font-weight="700"`)}`,
})

/** A poster with a title and numbered points. */
export function poster(path: string, random: Random, name?: string): Drawing {
  // `path` is the parameter here and hides the imported helper of that name. A path containing
  // "rebate" gives that poster; one without any key gives undefined.
  const kind = Object.keys(posters).find(one => path.includes(one)) as keyof typeof posters | undefined
  // `name` only matters if no key was found: it becomes the title above a general set of points.
  const { title, items } = kind
    ? posters[kind]
    : { title: name ?? 'Kalvora', items: [['源头煤厂', '自有洗选线，年加工能力一百二十万吨'], ['全封闭煤棚', '不淋雨、不扬尘，四季装车'], ['数字化过磅', '车牌识别，过磅单即时上传'], ['诚信经营', '入驻以来零投诉']] }
  // Each point takes 132: a card of 112 and a gap of 20. Four points make 330 + 528 + 40 = 898;
  // the last card ends at 320 + 396 + 112 = 828, which leaves 70 below it.
  const height = 330 + items.length * 132 + 40
  // The photograph and its veil come before the title, which has to stay readable on top. Title
  // and points go through `words`, so a name with "<" or "&" can't break the markup.
  return {
    width: 750,
    height,
    defs: fade('veil', [['#1a0d08', 0.15], ['#1a0d08', 0.85]]) + fade('page', ['#ffe9dc', '#f6f6f6']) + fade('mark', ['#ea5a22', '#c81d06'], 'x2="1" y2="1"'),
    body: `${rect(0, 0, 750, height, 'url(#page)')
    }<image href="${photographAddress('wide-heap', random)}" width="750" height="290" preserveAspectRatio="xMidYMid slice"/>${rect(0, 0, 750, 290, 'url(#veil)')}${
      words(title, 375, 204, 54, '#fff', `${centred} font-weight="800" letter-spacing="3"`)}${rect(335, 232, 80, 7, '#ffb36b', 'rx="3.5"')
    }${items.map(([head, text], i) => `<g transform="translate(40 ${320 + i * 132})">${rect(0, 0, 670, 112, '#fff', 'rx="20"')}${rect(24, 24, 64, 64, 'url(#mark)', 'rx="18"')}${words(String(i + 1), 56, 70, 40, '#fff', `${centred} font-weight="800"`)}${words(head!, 114, 52, 31, '#33261f', 'font-weight="700"')}${words(text!, 114, 88, 22, '#8a776c')}</g>`).join('')}`,
  }
}
