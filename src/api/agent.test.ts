/*
 * Checks how the assistant's answers are read and which links and cards they lead to. The mocked
 * client only keeps the handlers that agentApi.execute gives it, so the tests play the transport
 * and feed in bytes themselves. `receive` does this for a whole answer and returns the events in
 * order. The last two tests call plain functions without a stream.
 */
import { describe, expect, it, vi } from 'vitest'
import { agentApi, filterResultCards, resolveEntityTarget } from './agent'
import type { AgentStreamEvent } from './agent'
import type { StreamHandlers } from './request-transport'

/**
 * Set by each call of execute, so a test must call execute before it uses these handlers.
 */
let stream: StreamHandlers
vi.mock('@/platform', () => ({}))
vi.mock('./client', () => ({
  client: {
    stream(_path: string, _body: unknown, handlers: StreamHandlers) {
      stream = handlers
      return { abort() {} }
    },
  },
}))

const bytes = (text: string) => new TextEncoder().encode(text)

/** Plays the stream of an answer, and returns its events, with "complete" at the end. */
function receive(chunks: Uint8Array[], body?: Uint8Array) {
  const seen: (AgentStreamEvent | 'complete')[] = []
  agentApi.execute({ message: '块煤', sessionId: '1', frontendProtocol: 'a2ui', frontendMode: 'stream' }, {
    onEvent: event => seen.push(event),
    onComplete: () => seen.push('complete'),
    onError: (error) => { throw error },
  })
  chunks.forEach(stream.onChunk)
  stream.onComplete(body)
  return seen
}

describe('an answer of the assistant', () => {
  // Mixes CRLF, CR and LF line ends, a comment, an id, and JSON spread over two data lines. The
  // ping without data and the [DONE] mark give no event. The last block lacks its blank line, so
  // only the flush at the end releases it.
  const answer = bytes([
    'event: RUN_STARTED\r\ndata: {"answerId":"7"}\r\n\r\n',
    ': a comment\r\nid: 3\r\ndata: {"event":"TEXT_MESSAGE_CONTENT",\r\ndata:"data":{"delta":"大块煤𠮷"}}\r\n\r\n',
    'event: ping\r\n\r\n',
    'data: 42\n\ndata:第一行\rdata: 第二行\r\rdata: [DONE]\n\n',
    'event: RUN_FINISHED\ndata: {}',
  ].join(''))
  const events = [
    { event: 'RUN_STARTED', data: { answerId: '7' } },
    { event: 'TEXT_MESSAGE_CONTENT', data: { delta: '大块煤𠮷' } },
    { event: 'message', data: { value: 42 } },
    { event: 'message', data: { value: '第一行\n第二行' } },
    { event: 'RUN_FINISHED', data: {} },
    'complete',
  ]

  it('returns every event once and in order, wherever the stream is cut and whatever is repeated at its end', () => {
    for (let cut = 1; cut < answer.length; cut++) {
      const [first, last] = [answer.slice(0, cut), answer.slice(cut)]
      // The final body may be missing, empty, the whole answer or just its last part. Bytes that
      // were already parsed must not give events twice.
      for (const body of [undefined, new Uint8Array(), answer, last])
        expect(receive([first, last], body), `cut at byte ${cut}`).toEqual(events)
      expect(receive([first], answer), `the end alone brings what follows byte ${cut}`).toEqual(events)
    }
    // Single bytes also split the characters, which take three or four bytes each in UTF-8.
    expect(receive(Array.from(answer, (_, i) => answer.slice(i, i + 1)))).toEqual(events)
    expect(receive([], answer)).toEqual(events)
  })

  it('passes an event on as soon as its block has ended', () => {
    const seen: AgentStreamEvent[] = []
    agentApi.execute({ message: '', sessionId: '1', frontendProtocol: 'a2ui', frontendMode: 'stream' }, { onEvent: event => seen.push(event), onComplete() {}, onError() {} })
    // The trailing "da" begins another block and must wait for the rest of it.
    stream.onChunk(bytes('data: {"delta":"a"}\n\nda'))
    expect(seen).toEqual([{ event: 'message', data: { delta: 'a' } }])
  })

  it('is an error if the back end refuses the request', () => {
    // The refusal is plain JSON instead of an event stream. Its msg arrives as an "error" event,
    // followed by the normal completion.
    expect(receive([], bytes('{"ok":false,"msg":"今日提问次数已用完"}'))).toEqual([{ event: 'error', data: { message: '今日提问次数已用完' } }, 'complete'])
  })
})

it('finds the page about an entity by the first word that its type contains', () => {
  // The order of the table decides, not that of the text: "煤矿和煤厂" gives 煤厂, which is listed first.
  // Ids are trimmed, and a blank one gives no target.
  const cases: [entity: unknown, target: ReturnType<typeof resolveEntityTarget>][] = [
    [{ id: 12, type: '煤矿' }, { page: 'entity', entityId: '12', coalType: '煤矿' }],
    [{ id: ' 5 ', type: '煤矿和煤厂' }, { page: 'entity', entityId: '5', coalType: '煤厂' }],
    [{ id: 1, type: '铁路站台' }, { page: 'station', entityId: '1', coalType: '集运站' }],
    [{ id: 1, type: '港口' }, undefined],
    [{ id: '  ', type: '园区' }, undefined],
    [[1], undefined],
    [null, undefined],
  ]
  for (const [entity, target] of cases)
    expect(resolveEntityTarget(entity)).toEqual(target)
})

it('keeps the cards that have something to show', () => {
  // Card 2 has only an empty object and a text, card 4 has its rows under the wrong key, and card
  // 6 has an unknown type. The guide card needs no rows.
  const cards = [
    { id: '1', type: 'NavigationGuideCard' },
    { id: '2', type: 'CoalProductList', properties: { products: [{}, 'text'] } },
    { id: '3', type: 'CoalProductList', properties: { products: [{}, { title: '大块' }] } },
    { id: '4', type: 'CoalEntityList', properties: { products: [{ title: '大块' }] } },
    { id: '5', type: 'CoalEntityList', properties: { entities: [{ id: 1 }] } },
    { id: '6', type: 'Other', properties: { '': [{ id: 1 }] } },
  ]
  expect(filterResultCards(cards).map(card => card.id)).toEqual(['1', '3', '5'])
})
