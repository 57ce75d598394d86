import { randomUUID } from 'node:crypto'
import { miningAreas } from './mining-areas'
import { searchFor } from './goods-search'
import { outcomes } from '../../outcomes'
import { answer, post, put, refuse } from '../../portal'
import { collection } from '../../records'
import { goods } from './goods'
import { coalYards, mines } from './mines'

interface Answer { id: string; user_id: number; question: string; score?: number; reason?: string }

const answers = collection<Answer>('assistant answers')

const courseOf = outcomes('智能助手', { 回答: ['正常', '很慢', '中途出错', '没有结束'] })

interface Found { text: string; cards: object[] }

const pictureOf = (paths: string, origin: string) => `${origin}/sample/media/${paths.split(',')[0]}`

/** Looks for what the question names: heat, kinds of coal, places. */
function findAnswer(question: string, origin: string): Found {
  if (/找车|派车|物流|运费/.test(question))
    return { text: '可以在**物流找车**里发布装卸地点和吨数，司机接单后会与您联系。', cards: [{ component: 'NavigationGuideCard', title: '物流找车', feature: 'find_car' }] }
  if (/合作|客服|入驻|联系/.test(question))
    return { text: '关于合作与入驻，客服会为您详细介绍。', cards: [{ component: 'NavigationGuideCard', title: '合作咨询', feature: 'cooperation_consultation' }] }

  const places = miningAreas.map(area => area.name).filter(name => question.includes(name))
  const kinds = question.match(/块煤|籽煤|粉煤|焦煤|煤泥|矸石/g) ?? []
  const heat = question.match(/(?<!\d)[3-7]\d00(?!\d)/g) ?? []
  if (/煤矿|煤厂/.test(question)) {
    const sources = (question.includes('煤厂') ? coalYards : mines).where(one => !places.length || places.includes(one.mining_area)).slice(0, 6)
    return {
      text: `为您找到${sources.length}家${places.join('、')}${question.includes('煤厂') ? '煤厂' : '煤矿'}，点击可查看位置和煤质。`,
      cards: [{ component: 'CoalEntityList', title: '煤矿煤厂', entities: sources.map(one => ({ id: one.id, title: one.name, type: one.type, location: one.city + one.district, produceStatus: one.produce_status, mainImageUrl: pictureOf(one.picture_urls, origin) })) }],
    }
  }

  const wanted = [...places, ...kinds, ...heat].join(' ')
  const found = goods.where(one => one.goods_state && Boolean(one.calorific_value) && searchFor(wanted)(one)).sort((a, b) => a.goods_price - b.goods_price).slice(0, 6)
  const [cheapest] = found
  if (!cheapest)
    return { text: '暂时没有完全符合的煤源。\n\n您可以放宽热值或产地再问我一次。', cards: [] }
  return {
    text: `为您找到这些${wanted.replaceAll(' ', '、') || '热门'}煤源：\n\n${found.slice(0, 3).map(one => `- **${one.goods_show_name}**，${one.goods_price}元/吨`).join('\n')}\n\n其中价格最低的是${cheapest.mine_factory_show_name ?? cheapest.city}，下单前建议先看化验单。`,
    cards: [{ component: 'CoalProductList', title: '匹配煤源', products: found.map(one => ({ id: one.id, title: one.goods_show_name, subtitle: `${one.calorific_value}大卡 ${one.settlement_mode}`, location: one.city + one.district, priceText: `¥${one.goods_price}/吨`, mainImageUrl: pictureOf(one.picture_product_urls, origin) })) }],
  }
}

post('/api/agent/execute', ({ user, body, request }) => {
  const question = String(body.message ?? '')
  const { id } = answers.add({ id: randomUUID(), user_id: user.id, question })
  const course = courseOf('回答')
  const { text, cards } = findAnswer(question, new URL(request.url).origin)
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
  if (course === '中途出错')
    events.splice(5, Infinity, ['RUN_ERROR', { message: '查询人数较多，请稍后再试' }])
  return new Response(stream(events, course === '很慢' ? 1500 : 60), { headers: { 'content-type': 'text/event-stream' } })
})

/** Cut where it falls, as networks do: in the middle of an event, even of a letter. */
function stream(events: unknown[][], pause: number): ReadableStream {
  const bytes = new TextEncoder().encode(events.map(([event, data]) => `event: ${event}\ndata: ${JSON.stringify(data)}\n\n`).join(''))
  const pieceSize = Math.ceil(bytes.length / events.length)
  let sent = 0
  return new ReadableStream({
    async pull(controller) {
      await new Promise(resolve => setTimeout(resolve, pause))
      if (sent >= bytes.length)
        return controller.close()
      controller.enqueue(bytes.slice(sent, sent += pieceSize))
    },
  })
}

put('/api/agent/answers/:id/feedback', ({ user, path, body: { score, reasonCode } }) => {
  const rated = answers.get(path.id)
  if (rated?.user_id !== user.id)
    return refuse('回答不存在')
  if (![1, 2, 3, 4, 5].includes(score))
    return refuse('请选择1到5星')
  return answer(answers.change(rated.id, { score, reason: reasonCode }), '感谢您的评价')
})
