import type { Random } from '../../random'
import { lastChange, priceOn } from '../coal/market'
import { mines } from '../coal/mines'
import { products } from '../coal/products'
import type { CoalKind, Product } from '../coal/products'
import { portIndex } from '../freight/ports'
import { valueOn } from '../freight/series'
import { productsOf } from '../prices/boards'

const nameOf = ({ mine_id, product_name }: Product) => mines.get(mine_id)!.short_name + product_name

/** A kind of coal from the mines, or the calorific value of a coal at the ports. */
export type Subject = CoalKind | number

/** The subjects of the analysts, each with the coal whose price their articles quote. */
export const fields: Record<string, Subject> = { 陕蒙块煤: '块煤', 港口动力煤: 5500, 焦煤: '焦煤', 电厂用煤: 5000, 籽煤: '籽煤', 铁路下水煤: 4500, 原粉煤: '原粉煤', 民用清洁煤: '块煤' }

/** The market price on a day, and its change since `days` days earlier. */
function quoteOn(day: number, days: number, subject: Subject) {
  const coal = products.find(one => one.product_type === subject)
  const priceAt = (day: number) => coal ? priceOn(coal.quoted, day) : valueOn(portIndex('CCI', Number(subject)), day)
  return { name: coal ? nameOf(coal) : `CCI ${subject}`, price: priceAt(day), change: priceAt(day) - priceAt(day - days) }
}

/** A table with the prices of a day. */
export const writeTable = (day: number, days: number, subjects: Subject[]) =>
  `<table><tr><th>元/吨</th><th>当日</th><th>${days}日涨跌</th></tr>${subjects.map((subject) => {
    const { name, price, change } = quoteOn(day, days, subject)
    return `<tr><td>${name}</td><td>${price}</td><td>${change > 0 ? '+' : ''}${change}</td></tr>`
  }).join('')}</table>`

const moods = {
  up: { mood: '价格上涨', why: '库存偏低，拉运车辆增多，部分报价上调', next: '短期下跌空间有限，刚需可分批采购' },
  even: { mood: '价格持平', why: '卖方报价坚挺，下游还价意愿强，实际成交不多', next: '建议按需补库，不追高' },
  down: { mood: '价格回落', why: '终端日耗回落，市场情绪转弱，部分报价下调', next: '等待日耗回升，关注主产区检修进度' },
}

const questions = ['本周怎么走？', '还能涨吗？', '买家该怎么做？', '拐点到了吗？', '三个信号值得看']

/** An article as text editors produce it: headings, a table, and now and then dangerous HTML that was copied with a paragraph. */
export function writeArticle(field: string, day: number, random: Random) {
  const { change } = quoteOn(day, 7, fields[field]!)
  const { mood, why, next } = moods[change > 0 ? 'up' : change < 0 ? 'down' : 'even']
  const leftover = random.chance(0.1) ? '<p onclick="alert(1)" style="position:fixed">转载内容仅供参考。<script>document.title="x"</script></p>' : ''
  return {
    article_name: `${field}${mood}，${random.pick(questions)}`,
    overview: random.chance(0.85) ? `${why}。` : '',
    rich_text: `<h3>一、市场回顾</h3><p>本周${field}<strong>${mood}</strong>。${why}。</p>${writeTable(day, 7, [fields[field]!])}
<h3>二、后市判断</h3><p>${next}。</p>${leftover}<p>以上为个人观点，不构成交易建议。</p>`,
  }
}

/** Title and text about a price that changed on that day or, if none did, about an earlier change. */
export function writePriceChange(day: number): [string, string] {
  const lumps = productsOf(1).filter(one => one.show_quotation)
  const coal = lumps.find(({ quoted }) => lastChange(quoted, day).day === day) ?? lumps[0]!
  const { price, gains } = lastChange(coal.quoted, day)
  const change = `${gains > 0 ? '上调' : '下调'}${Math.abs(gains)}元/吨`
  return [`${nameOf(coal)}${change}`, `${nameOf(coal)}不含税坑口价${change}，现执行${price}元/吨。装车前请以煤矿当日报价为准。`]
}
