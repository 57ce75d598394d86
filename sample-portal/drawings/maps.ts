/** The maps that the mall sells. */
import { cityOf, provinceOf, seats } from '../map/geography'
import type { Point } from '../map/geography'
import { highways, motorways, shapesOf, water } from '../map/land'
import type { Line } from '../map/land'
import { project } from '../map/projection'
import type { Spot } from '../map/projection'
import type { Random } from '../random'
import type { Drawing } from './svg'
import { fade, path, rect, words } from './svg'

interface Sheet {
  title: string
  line: string
  /** The region that a code belongs to, when the map shows it. */
  regionOf: (code: string) => string | undefined
  /**
   * Candidates only: `chart` drops each road that is not wholly inside the bounds of the map.
   */
  roads: Line[]
}

/**
 * The length sets how finely the map is divided: `within(['65'], 4)` turns 650100 into 6501, so
 * counties of one city share a region. Codes with other prefixes give undefined and stay off the
 * map.
 */
const within = (prefixes: string[], length: number) => (code: string) =>
  prefixes.some(prefix => code.startsWith(prefix)) ? code.slice(0, length) : undefined

/**
 * The keys are looked for inside the picture's name, in this order, and the first one found wins.
 */
const sheets: Record<string, Sheet> = {
  ordos: { title: '鄂尔多斯煤矿分布图', line: '煤矿 煤厂 集运站 限高路段', regionOf: within(['1506'], 6), roads: highways },
  yulin: { title: '榆林煤矿煤厂分布图', line: '煤矿 煤厂 过磅点 加油站', regionOf: within(['6108'], 6), roads: highways },
  xinjiang: { title: '新疆煤炭基地分布图', line: '准东 哈密 库拜 伊犁', regionOf: within(['65'], 4), roads: motorways },
  roads: { title: '晋陕蒙物流交通图', line: '高速 国道 煤运专线', regionOf: within(['14', '6106', '6108', '1501', '1502', '1503', '1506', '1509'], 4), roads: motorways },
  railways: { title: '全国煤炭铁路港口图', line: '大秦 朔黄 瓦日 浩吉', regionOf: code => code === '0' ? undefined : code.slice(0, 2), roads: motorways.filter((_, i) => i % 3 === 0) },
}

const tints = ['#fbe3c0', '#d7ecd0', '#fbd6cb', '#d4e6f5', '#f4ecc2', '#e4dcf2', '#d2ebe4']

const size = 540

/**
 * Finds the bounds of the chosen shapes, fits them to the sheet, and then draws land, water,
 * roads, mines and names in that order. At least one shape must match, since the bounds and the
 * level both come from the shapes.
 */
function chart({ title, line, regionOf, roads }: Sheet, mines: Point[]): string {
  const shapes = shapesOf(regionOf)
  const [left, right] = [Math.min(...shapes.map(shape => shape.left)), Math.max(...shapes.map(shape => shape.right))]
  const [top, bottom] = [Math.min(...shapes.map(shape => shape.top)), Math.max(...shapes.map(shape => shape.bottom))]
  // The smaller ratio lets both directions fit without distortion: a region 2 wide and 1 high
  // gives 235 and 390, so 235 is used and the map becomes 470 by 235.
  const scale = Math.min(470 / (right - left), 390 / (bottom - top))
  // Centred on 270 and 316, the map stays between y 121 and 511, clear of the subtitle above and
  // the note on the scale below.
  const at = ([x, y]: Spot): Spot => [Math.round(size / 2 + (x - (left + right) / 2) * scale), Math.round(316 + (y - (top + bottom) / 2) * scale)]
  // Points very close to the one before are mostly left out, because they would hardly be visible.
  const drawn = (spots: Spot[]) => `M${spots.map(at).reduce<Spot[]>((line, spot, i) =>
    i === 0 || i === spots.length - 1 || Math.abs(spot[0] - line.at(-1)![0]) + Math.abs(spot[1] - line.at(-1)![1]) > 3 ? [...line, spot] : line, []).join('L')}`
  // Compares the bounds of a whole road, so one that crosses the edge of the map is left out
  // entirely, not cut.
  const inside = (box: Line) => box.left > left && box.right < right && box.top > top && box.bottom < bottom
  const regions = [...new Set(shapes.map(shape => shape.region))]
  const outline = shapes.map(shape => drawn(shape.line)).join('')
  const shown = mines.map(mine => at(project(mine)))
  // The length of a region code tells what the map is divided into: 2 for provinces, 4 for cities,
  // 6 for counties.
  const level = regions[0]!.length
  const names: { name: string; spot: Spot }[] = []
  // Keeps only seats that suit the level: 610100 is named on maps of provinces and of cities,
  // 610800 on maps of cities, and 610802 on neither.
  for (const seat of seats.filter(({ code }) => regionOf(code) && (level === 6 || code.endsWith(level === 4 ? '00' : '0100')))) {
    // Cuts the kind of place from the name to keep labels short: 新疆维吾尔自治区 becomes 新疆, 榆林市 becomes
    // 榆林.
    const name = (level === 2 ? provinceOf(seat.code) : level === 4 ? cityOf(seat.code) : seat.name).replace(/(?:维吾尔|回族|壮族|哈萨克|蒙古|柯尔克孜)*自治[区州]|地区$|省$|市$/, '')
    const spot = at(project(seat))
    // A label closer than 44 across and 16 down to an earlier one is skipped, so the order of
    // `seats` decides which name survives in a crowded area.
    if (name && !names.some(other => Math.abs(other.spot[0] - spot[0]) < 44 && Math.abs(other.spot[1] - spot[1]) < 16))
      names.push({ name, spot })
  }
  // The wide pale outline lies under the coloured regions, so only its outer half shows, as a
  // border. Water, roads and mines are clipped to the land; the names come after the clipped group
  // and may reach beyond it.
  return [
    words(title, size / 2, 74, 36, '#8f1d10', 'text-anchor="middle" font-weight="800" letter-spacing="2"'),
    words(line, size / 2, 104, 17, '#a08560', 'text-anchor="middle" letter-spacing="2"'),
    path(outline, 'none', 'stroke="#c9b48c" stroke-width="9" stroke-linejoin="round" opacity=".5"'),
    ...shapes.map(({ region, line: border }) => path(`${drawn(border)}z`, tints[regions.indexOf(region) % tints.length]!, 'stroke="#b79f74" stroke-width="1.4"')),
    `<clipPath id="land">${path(outline, '#000')}</clipPath><g clip-path="url(#land)">`,
    path(water.map(river => drawn(river.line)).join(''), 'none', 'stroke="#74b4e6" stroke-width="2.6"'),
    path(roads.filter(inside).map(road => drawn(road.line)).join(''), 'none', 'stroke="#e06a3a" stroke-width="1.7"'),
    ...shown.map(([x, y]) => `<circle cx="${x}" cy="${y}" r="3.6" fill="#222" stroke="#fff"/>`),
    '</g>',
    ...names.map(({ name, spot: [x, y] }) =>
      words(name, x, y - 6, 13, '#4a3a24', 'text-anchor="middle" paint-order="stroke" stroke="#fff" stroke-width="3" font-weight="600"')),
  ].join('')
}

/** Shows the map as a sheet on a wall, straight or at an angle, or on a phone. */
export function mapForSale(name: string, random: Random, mines: Point[]): Drawing {
  const onPhone = name.includes('phone')
  const sheet = chart(sheets[Object.keys(sheets).find(one => name.includes(one)) ?? 'ordos']!, mines)
  // Drawn for the phone too, though it isn't used there. Leaving it out in that case would shift
  // the random sequence and change the wall chosen next.
  const turn = name.endsWith('-1.jpg') ? 0 : random.number(-5, 5)
  const defs = fade('wall', random.pick([['#e9e4da', '#c9c0b0'], ['#dfe7ee', '#b4c1cd'], ['#f0e3d6', '#cdb59d']]), 'x2=".4" y2="1"')
    + fade('sheen', [['#fff', 0.55], ['#fff', 0], ['#fff', 0.18]], 'x2="1" y2=".6"')
  // At a scale of 0.72 the sheet is about 389 wide and the screen 268, so the clip shows its
  // middle part, as if zoomed in.
  if (onPhone) {
    return {
      width: 600,
      height: 680,
      defs: `${defs}<clipPath id="screen"><rect x="166" y="66" width="268" height="548" rx="30"/></clipPath>`,
      body: `${rect(0, 0, 600, 680, 'url(#wall)') + rect(150, 50, 300, 580, '#15171b', 'rx="44"')}<g clip-path="url(#screen)">${rect(166, 66, 268, 548, '#fffdf6')}<g transform="translate(106 72)scale(.72)">${sheet}</g>${rect(166, 520, 268, 94, '#fff')}${words('距您最近的煤矿 12 公里', 300, 560, 18, '#333', 'text-anchor="middle" font-weight="600"')}${rect(216, 574, 168, 30, '#d81f06', 'rx="15"')}${words('导航前往', 300, 595, 15, '#fff', 'text-anchor="middle"')}</g>${rect(260, 74, 80, 16, '#15171b', 'rx="8"')}`,
    }
  }
  // Shadow, sheet and both wooden bars share one group, so they turn together around the centre of
  // the picture. Folds and sheen are drawn last, over the printed map.
  return {
    width: 600,
    height: 680,
    defs,
    body: `${rect(0, 0, 600, 680, 'url(#wall)')}<g transform="rotate(${turn} 300 340)">${rect(38, 66, 540, 566, '#000', 'opacity=".16" rx="3"')}<g transform="translate(30 56)">${rect(0, 0, 540, 566, '#fffdf6', 'rx="3"') + rect(14, 14, 512, 538, 'none', 'stroke="#b8231a" stroke-width="2.5"') + rect(20, 20, 500, 526, 'none', 'stroke="#b8231a" stroke-width=".8"') + sheet}${words('比例尺 1:450000　　Kalvora制图', 270, 530, 13, '#a08560', 'text-anchor="middle"')}${path('M180 0v566M360 0v566M0 283h540', 'none', 'stroke="#8a7a5a" stroke-width="1" opacity=".16"')}${rect(0, 0, 540, 566, 'url(#sheen)', 'opacity=".5"')}</g>${rect(20, 44, 560, 14, '#6b4a2a', 'rx="7"')}${rect(20, 620, 560, 14, '#6b4a2a', 'rx="7"')}</g>`,
  }
}
