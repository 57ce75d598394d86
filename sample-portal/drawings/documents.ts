/** Documents, marked as samples. Also number plates and QR codes. */
import QRCode from 'qrcode'
import type { LaboratoryReport } from '@/api/records/goods'
import { companyName, isWoman, personName, plateNumber } from '../names'
import type { Random } from '../random'
import type { Drawing } from './svg'
import { fade, path, rect, words } from './svg'

const ink = '#2b2f36'
const centred = 'text-anchor="middle"'

/**
 * The sample mark is added after the body, so no caller can cover it. It scales with the sheet: at
 * 600 by 800 it is 160 high and turns around the centre, 300 and 400. The id `paper` is taken
 * here, so `defs` from a caller needs other ids.
 */
const sheet = (width: number, height: number, body: string, defs = ''): Drawing => ({
  width,
  height,
  defs: fade('paper', ['#fffefa', '#f3efe4'], 'x2="1" y2="1"') + defs,
  body: rect(0, 0, width, height, '#d9d4c8') + rect(14, 14, width - 28, height - 28, 'url(#paper)', 'rx="4"') + body
    + words('样本', width / 2, height * 0.62, height / 5, '#b8a98a', `${centred} opacity=".16" transform="rotate(-24 ${width / 2} ${height / 2})" font-weight="700"`),
})

/**
 * `x` and `y` are the centre. The ring is moved and then turned as a group, while the text stands
 * outside it and is turned by the same -12 degrees around the same point, so the two stay aligned.
 * With its stroke the ring reaches 54 from the centre.
 */
const stamp = (x: number, y: number, text: string) =>
  `<g transform="translate(${x} ${y})rotate(-12)" fill="none" stroke="#d22d1f" opacity=".78"><circle r="52" stroke-width="4"/>${path('M0-18l5 13h14l-11 8 4 14-12-8-12 8 4-14-11-8h14z', '#d22d1f', 'stroke="none"')}</g>${
    words(text, x, y + 38, 13, '#d22d1f', `${centred} opacity=".8" transform="rotate(-12 ${x} ${y})"`)}`

/**
 * Names stand at the left and values end at the right, with even rows shaded. The height is the
 * number of rows times `step`, and callers place what follows by hand: ten rows of 44 from y 146
 * end at 586, above the conclusion at 634.
 */
const table = (x: number, y: number, width: number, rows: [string, string][], step = 34) =>
  rows.map(([name, value], i) => rect(x, y + i * step, width, step, i % 2 ? 'none' : '#ece6d6', 'opacity=".6"')
    + words(name, x + 12, y + i * step + step * 0.66, 16, '#666') + words(value, x + width - 12, y + i * step + step * 0.66, 17, ink, 'text-anchor="end" font-weight="600"')).join('')
  + path(`M${x} ${y}h${width}M${x} ${y + rows.length * step}h${width}`, 'none', 'stroke="#b9ae95"')

/**
 * Only the report number is random. The measured values are printed exactly as the caller gives
 * them, without rounding, so they agree with the record they came from.
 */
export function laboratoryReport(random: Random, moisture: number, found: LaboratoryReport): Drawing {
  return sheet(600, 800, [
    words('煤质检验报告', 300, 82, 36, ink, `${centred} font-weight="700" letter-spacing="6"`),
    words(`报告编号 KL-${random.whole(100000, 999999)}`, 300, 114, 15, '#888', centred),
    table(56, 146, 488, [
      ['收到基低位发热量 Qnet,ar', `${found.r_qnet_ar} kCal/kg`],
      ['全水分 Mt', `${moisture} %`],
      ['收到基灰分 Aar', `${found.r_aar} %`],
      ['收到基挥发分 Var', `${found.r_var} %`],
      ['收到基全硫 St,ar', `${found.r_st_ar} %`],
      ['干燥无灰基挥发分 Vdaf', `${found.r_vdaf} %`],
      ['固定碳 FCad', `${found.r_fcad} %`],
      ['焦渣特征 CRC', String(found.r_crc)],
      ['灰熔点 AFT', `${found.r_aft} ℃`],
      ['哈氏可磨指数 HGI', String(found.r_hgi)],
    ], 44),
    words('检验结论：所检项目符合该品种质量要求。', 56, 634, 17, ink),
    words('检验员', 56, 700, 16, '#888') + path('M116 702c16-26 22 10 34-12s14 20 30-6 20 12 34-4', 'none', 'stroke="#27437a" stroke-width="2.4"'),
    stamp(456, 684, '检验专用章'),
  ].join(''))
}

/** The plate and the tons are taken from a path like "…/陕J25Y11/34.25.jpg"; otherwise they are random. */
export function weighingSlip(random: Random, key: string): Drawing {
  // The pattern needs both parts, so either both come from the path or both are random. Defaults
  // are evaluated only when a value is absent, so a full path uses up no random numbers here.
  // Random tons lie between 31.20 and 34.80.
  const [, truck = plateNumber(random), tons = random.whole(3120, 3480) / 100] = key.match(/([^/]+)\/([\d.]+)\.jpg$/) ?? []
  // The tons are text when they come from the path, and must be a number before they are added to
  // the empty weight.
  const coal = Number(tons)
  // The net weight is the given figure and the gross is worked out from it, so the slip adds up:
  // 15.60 empty and 34.25 of coal give 49.85.
  const empty = random.whole(1480, 1720) / 100
  return sheet(600, 460, [
    words('过磅单', 300, 74, 32, ink, `${centred} font-weight="700" letter-spacing="10"`),
    table(56, 98, 488, [
      ['车牌号', truck],
      ['货物名称', '煤炭'],
      ['毛重', `${(empty + coal).toFixed(2)} 吨`],
      ['皮重', `${empty.toFixed(2)} 吨`],
      ['净重', `${coal.toFixed(2)} 吨`],
      ['司磅员', personName(random)],
    ], 42),
    stamp(470, 372, '过磅专用章'),
  ].join(''))
}

/** Code, number, amount and buyer are taken from the path: "invoice/15000…/0213…/5561.15/…有限公司.png". */
export function invoice(key: string): Drawing {
  // Values are taken by position after the first part, which is skipped, so a leading slash would
  // shift them all by one. Missing parts become blank, and a missing amount 0.00.
  const [, serial = '', number = '', amount = '0.00', buyer = ''] = key.replace(/\.png$/, '').split('/')
  return sheet(840, 540, [
    words('增值税专用发票', 420, 84, 34, '#8c5a2b', `${centred} font-weight="700" letter-spacing="8"`),
    path('M290 98h260M290 103h260', 'none', 'stroke="#8c5a2b"'),
    words(`发票代码 ${serial}`, 790, 60, 16, '#666', 'text-anchor="end"') + words(`发票号码 ${number}`, 790, 86, 16, '#666', 'text-anchor="end"'),
    table(50, 130, 740, [
      ['购买方', buyer],
      ['货物或应税劳务', '*运输服务*国内道路货物运输'],
      ['价税合计（小写）', `¥${amount}`],
      ['销售方', 'Dravonet网络货运有限公司'],
    ], 56),
    words('开票人　开票中心', 60, 430, 17, '#666'),
    stamp(670, 440, '发票专用章'),
  ].join(''))
}

/** A page of a contract. The contract's number and the page's are taken from a path like "…/HT202701030101-2.png". */
export function contractPage(random: Random, key: string): Drawing {
  // The page stays text, because it is compared with '1' below. A path without a contract number
  // gives the first page with an empty number.
  const [, number = '', page = '1'] = key.match(/(HT\d+)-(\d+)/) ?? []
  // A grey bar in place of a line of writing. The random width leaves the right edge ragged, at x
  // 536 at the furthest.
  const line = (y: number) => rect(64, y, random.whole(380, 472), 8, '#c9c3b4', 'rx="4"')
  const first = words('煤炭购销合同', 300, 100, 36, ink, `${centred} font-weight="700" letter-spacing="8"`) + words(`合同编号 ${number}`, 300, 136, 16, '#888', centred)
  // The first page has a heading and 16 lines from y 180 to 690. Any other page has 14 lines from
  // 80 to 522, which leaves room for the two parties' seals at 680.
  return sheet(600, 800, [
    ...page === '1' ? [first] : [],
    ...Array.from({ length: page === '1' ? 16 : 14 }, (_, i) => line((page === '1' ? 180 : 80) + i * 34)),
    ...page === '1' ? [] : [words('供方（盖章）', 80, 620, 18, ink), words('需方（盖章）', 350, 620, 18, ink), stamp(170, 680, '合同专用章'), stamp(440, 680, '合同专用章')],
  ].join(''))
}

/** The company and its owner are taken from a path like "…/朔澜煤业/马德海.png"; otherwise they are random. */
export function licence(random: Random, key: string): Drawing {
  // Company and owner are the last two parts of the path. As on the weighing slip, both are read
  // from it or both are random.
  const [, company = companyName(random), owner = personName(random)] = key.match(/([^/]+)\/([^/]+)\.png$/) ?? []

  // The capital is drawn in whole hundreds, from 200 to 4000万元.
  return sheet(840, 600, [
    rect(34, 34, 772, 532, 'none', 'rx="6" stroke="#c9a04a" stroke-width="5"'),
    rect(46, 46, 748, 508, 'none', 'rx="4" stroke="#c9a04a" stroke-width="1.5"'),
    words('营 业 执 照', 420, 140, 58, '#b8231a', `${centred} font-weight="700" letter-spacing="12"`),
    words(`统一社会信用代码 SAMPLE${random.digits(12)}`, 420, 180, 17, '#666', centred),
    [['名　　称', company], ['类　　型', '有限责任公司（自然人投资或控股）'], ['法定代表人', owner], ['注册资本', `${random.whole(2, 40) * 100}万元`], ['经营范围', '煤炭及制品销售；煤炭洗选；装卸搬运；道路货物运输']]
      .map(([name, value], i) => words(name!, 96, 246 + i * 46, 19, '#8a6a24') + words(value!, 220, 246 + i * 46, 20, ink)).join(''),
    stamp(676, 470, '登记机关'),
  ].join(''))
}

/**
 * `back` chooses both the colours and the text. On the front the name also decides the sex through
 * `isWoman`, so the two cannot disagree. The nine waves are drawn for both sides, and the sample
 * mark comes last, over everything.
 */
export const identityCard = (random: Random, back: boolean, name = '样本'): Drawing => ({
  width: 640,
  height: 404,
  defs: fade('card', back ? ['#f5e9e4', '#dbeaf2'] : ['#dcecf4', '#f6f1e4'], 'x2="1" y2="1"'),
  body: rect(0, 0, 640, 404, 'url(#card)', 'rx="22"')
    + Array.from({ length: 9 }, (_, i) => path(`M0 ${i * 52}q160 ${random.whole(-60, 60)} 320 0t320 0`, 'none', 'stroke="#9cc3d6" opacity=".35"')).join('')
    + (back
      ? words('证件样本', 350, 130, 44, ink, `${centred} font-weight="700" letter-spacing="8"`) + words('有效期限　2020.01.01-2040.01.01', 350, 316, 24, ink, centred)
      : `${words(`姓\u3000名\u3000${name}`, 60, 96, 25, ink) + words(`性\u3000别\u3000${isWoman(name) ? '女' : '男'}`, 60, 150, 25, ink) + words('住\u3000址\u3000示例省示例市示例路1号', 60, 204, 23, ink)
      + words('公民身份号码　0000 0000 0000 000000', 60, 346, 24, ink)
      + rect(466, 62, 130, 178, '#c3d7e2', 'rx="6"')}<circle cx="531" cy="130" r="34" fill="#8ca5b3"/>${path('M476 240c4-44 24-62 55-62s51 18 55 62z', '#8ca5b3')}`)
    + words('样本', 320, 250, 120, '#5b7f93', `${centred} opacity=".14" font-weight="700"`),
})

export function plate(random: Random): Drawing {
  // The dot goes after the first two characters: 陕J25Y11 becomes 陕J·25Y11. `textLength` forces the
  // text to a width of 400, so it fits the plate whatever font is used.
  const text = plateNumber(random)
  return {
    width: 600,
    height: 400,
    defs: fade('bumper', ['#596068', '#23272c']) + fade('yellow', ['#f9c31d', '#eaa70c']),
    body: rect(0, 0, 600, 400, 'url(#bumper)') + rect(0, 60, 600, 12, '#15181b') + rect(0, 318, 600, 14, '#15181b')
      + rect(70, 118, 460, 160, 'url(#yellow)', 'rx="14"') + rect(80, 128, 440, 140, 'none', 'rx="9" stroke="#111" stroke-width="4"')
      + words(`${text.slice(0, 2)}·${text.slice(2)}`, 300, 226, 80, '#111', `${centred} font-weight="700" textLength="400" lengthAdjust="spacingAndGlyphs"`),
  }
}

/** A real QR code with this text. */
export function code(text: string): Drawing {
  const { size, data } = QRCode.create(text, { errorCorrectionLevel: 'M' }).modules
  // The modules come as one flat list, row by row: with a size of 25, entry 27 is column 2 of row
  // 1. All dark ones join in a single path.
  const dots = Array.from({ length: size * size }, (_, i) => data[i] ? `M${i % size} ${Math.floor(i / size)}h1v1h-1z` : '').join('')
  // The code is scaled to 352 whatever its size, which with 24 on each side makes 400. Scanners
  // need that white margin. `crispEdges` keeps hairlines from showing between neighbouring
  // squares.
  return { width: 400, height: 400, body: rect(0, 0, 400, 400, '#fff') + path(dots, '#111', `transform="translate(24 24)scale(${352 / size})" shape-rendering="crispEdges"`) }
}
