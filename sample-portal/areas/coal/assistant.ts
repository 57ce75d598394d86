/*
 * Answers questions about coal by keywords and streams the reply as server-sent events. The
 * endpoint stores the question, lets findAnswer choose a text and cards, and cuts the text into
 * small deltas between a start and a finish event. The chosen course may change the text, the
 * events or the way stream sends them, so that a client can meet slow, broken or unfinished
 * replies. The answer's id travels in the events and is what the feedback endpoint expects.
 */
import { randomUUID } from 'node:crypto'
import { miningAreas } from './mining-areas'
import { searchFor, wordsOf } from './goods-search'
import { outcomes } from '../../outcomes'
import { answer, post, put, refuse } from '../../portal'
import { collection } from '../../records'
import { goods } from './goods'
import { coalYards, mines } from './mines'

interface Answer { id: string; user_id: number; question: string; score?: number; reason?: string; comment?: string }

const answers = collection<Answer>('assistant answers')

const courseOf = outcomes('智能助手', { 回答: ['正常', '很慢', '迟迟不来', '中途出错', '中途断线', '没有结束', '夹带网页代码'] })

interface Found { text: string; cards: object[] }

const pictureOf = (paths: string, origin: string) => `${origin}/sample/media/${paths.split(',')[0]}`

/** Reads prices such as "500到600元", "600元以下" or "600元左右". */
function readPrice(question: string): [low: number, high: number] {
  // Ranges are tried first, because the single-price pattern below would find "600元" in "500到600元"
  // and lose the lower limit.
  const [, from, to] = question.match(/(\d{2,4})元?[-~到至](\d{2,4})(?:元|块钱)/) ?? []
  if (from)
    return [Number(from), Number(to)]
  const [, limit, word] = question.match(/(\d{2,4})(?:元|块钱)(?:[/每一]?吨)?(以上|左右)?/) ?? []
  if (!limit)
    return [0, Infinity]
  const price = Number(limit)
  // "600元左右" gives 560 to 640 and "600元以上" has no upper limit. A plain "600元" counts as a maximum,
  // just like "600元以下".
  return word === '左右' ? [price - 40, price + 40] : word ? [price, Infinity] : [0, price]
}

const cities = [...new Set(miningAreas.map(area => area.city.replace(/(?:回族自治州|市)$/, '')))]

/** Answers by keywords: a question may name a topic, such as freight, or the kind, origin, heat and price of coal. */
function findAnswer(question: string, origin: string): Found {
  // Topics are tested before goods, so a question that mentions freight gets this guide even if it
  // also names a kind of coal.
  if (/找车|派车|物流|运费/.test(question))
    return { text: '可以在**物流找车**里发布装卸地点和吨数，司机接单后会与您联系。', cards: [{ component: 'NavigationGuideCard', title: '物流找车', feature: 'find_car' }] }
  if (/合作|客服|入驻|联系/.test(question))
    return { text: '关于合作与入驻，客服会为您详细介绍。', cards: [{ component: 'NavigationGuideCard', title: '合作咨询', feature: 'cooperation_consultation' }] }

  if (/煤矿|煤厂/.test(question)) {
    const type = question.includes('煤厂') ? '煤厂' : '煤矿'
    const places = miningAreas.map(area => area.name).filter(name => question.includes(name))
    const sources = (type === '煤厂' ? coalYards : mines).where(one => !places.length || places.includes(one.mining_area)).slice(0, 6)
    return {
      text: `为您找到${sources.length}家${places.join('、')}${type}，点击可查看位置和煤质。`,
      cards: [{ component: 'CoalEntityList', title: '煤矿煤厂', entities: sources.map(one => ({ id: one.id, title: one.name, type: one.type, location: one.city + one.district, produceStatus: one.produce_status, mainImageUrl: pictureOf(one.picture_urls, origin) })) }],
    }
  }

  const [low, high] = readPrice(question)
  // Round hundreds from 3000 to 7900 count as heat unless a currency word follows: "5500大卡" is a
  // heat, "5000元" is not.
  const heats = (question.match(/(?<!\d)[3-7]\d00(?!\d|元|块钱)/g) ?? []).map(Number)
  const words = [...cities.filter(city => question.includes(city)), ...wordsOf(question)]
  if (!words.length && !heats.length)
    words.push('块煤') // what most buyers want
  // Heat has a margin of 150 on both sides: 5500 accepts 5350 to 5650, while 5000 and 5500
  // together accept 4850 to 5650. Every word must match.
  const found = goods
    .where(one => one.goods_state && Boolean(one.calorific_value) && one.goods_price >= low && one.goods_price <= high
      && (!heats.length || one.calorific_value >= Math.min(...heats) - 150 && one.calorific_value <= Math.max(...heats) + 150)
      && words.every(word => searchFor(word)(one)))
    .sort((a, b) => a.goods_price - b.goods_price)
    .slice(0, 6)
  const [cheapest] = found
  if (!cheapest)
    return { text: '暂时没有完全符合的煤源。\n\n您可以放宽价格、热值或产地再问我一次。', cards: [] }
  return {
    text: `为您找到这些${[...words, ...heats.map(heat => `${heat}大卡`)].join('、')}煤源：\n\n${found.slice(0, 3).map(one => `- **${one.goods_show_name}**，${one.goods_price}元/吨`).join('\n')}\n\n其中价格最低的是${cheapest.mine_factory_show_name ?? cheapest.city}，下单前建议先看化验单。`,
    cards: [{ component: 'CoalProductList', title: '匹配煤源', products: found.map(one => ({ id: one.id, title: one.goods_show_name, subtitle: `${one.calorific_value}大卡 ${one.settlement_mode}`, location: one.city + one.district, priceText: `¥${one.goods_price}/吨`, mainImageUrl: pictureOf(one.picture_product_urls, origin) })) }],
  }
}

/** Dangerous code, as the assistant may have copied it from a web page. */
const smuggled = '<img src="x" onerror="alert(1)"><script>alert(2)</script>\n\n[领取优惠](javascript:alert(3))、[打开应用](weixin://pay)，详见[行情公告](https://news.example/coal)。'

post('/api/agent/execute', ({ user, body, request }) => {
  const question = String(body.message ?? '')
  const { id } = answers.add({ id: randomUUID(), user_id: user.id, question })
  const course = courseOf('回答')
  const found = findAnswer(question, new URL(request.url).origin)
  const { text, cards } = course === '夹带网页代码' ? { text: smuggled, cards: [] } : found
  // The u flag keeps characters outside the basic plane whole, and [\s\S] also takes the line
  // breaks that a dot would skip.
  const words = text.match(/[\s\S]{1,12}/gu) ?? []
  const events = [
    ['RUN_STARTED', { answerId: id, threadId: body.sessionId }],
    ['TOOL_CALL_START', { toolCallName: '煤源库' }],
    ['TOOL_CALL_END', {}],
    ...words.map(delta => ['TEXT_MESSAGE_CONTENT', { delta }]),
    ...cards.length ? [['CUSTOM', { name: 'a2ui.ui', value: { a2uiMessages: [{ updateComponents: { components: cards } }] } }]] : [],
    ['RUN_FINISHED', { answerId: id }],
  ]
  if (course === '没有结束')
    events.pop()
  // The first five events remain, that is the start, the two tool events and two pieces of text;
  // the error replaces everything after them, including the finish.
  if (course === '中途出错')
    events.splice(5, Infinity, ['RUN_ERROR', { message: '查询人数较多，请稍后再试' }])
  // Milliseconds before every piece, so 600_000 means ten minutes of silence before the first one.
  const pauses: Partial<Record<typeof course, number>> = { 很慢: 1500, 迟迟不来: 600_000 }
  return new Response(stream(events, pauses[course] ?? 25, course === '中途断线'), { headers: { 'content-type': 'text/event-stream' } })
})

/** Sends the events in pieces. As on a real network, a piece may end in the middle of an event, even of a character. */
function stream(events: unknown[][], pause: number, breaks: boolean): ReadableStream {
  const bytes = new TextEncoder().encode(events.map(([event, data]) => `event: ${event}\ndata: ${JSON.stringify(data)}\n\n`).join(''))
  // Rounding up gives at most as many pieces as events: 1005 bytes for 10 events make pieces of
  // 101 bytes, cut without regard to where an event ends.
  const pieceSize = Math.ceil(bytes.length / events.length)
  let sent = 0
  return new ReadableStream({
    async pull(controller) {
      await new Promise(resolve => setTimeout(resolve, pause))
      if (breaks && sent > bytes.length / 2)
        return controller.error(new Error('The line broke'))
      if (sent >= bytes.length)
        return controller.close()
      // The first argument is read before sent grows, so the slice starts where the last one
      // ended. A last end beyond the data is harmless, as slice stops at the length.
      controller.enqueue(bytes.slice(sent, sent += pieceSize))
    },
  })
}

put('/api/agent/answers/:id/feedback', ({ user, path, body: { score, reasonCode, comment } }) => {
  const rated = answers.get(path.id)
  // An unknown id gives undefined, which differs from the user's id, so it gets the same refusal
  // as another user's answer.
  if (rated?.user_id !== user.id)
    return refuse('回答不存在')
  // The comparison is strict, so the text "5" is refused.
  if (![1, 2, 3, 4, 5].includes(score))
    return refuse('请选择1到5星')
  return answer(answers.change(rated.id, { score, reason: reasonCode, comment }), '感谢您的评价')
})
