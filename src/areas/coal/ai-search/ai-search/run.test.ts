/*
 * Plays the back end for `startRun`: the mocked `execute` captures the handlers, and the tests
 * call them by hand to send events, errors and the end of the connection. The run changes the
 * answer object in place, so the tests read its state, text and cards directly. Fake timers
 * control how fast the text appears.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { agentApi } from '@/api/agent'
import type { AgentHandlers } from '@/api/agent'
import { createMessagePair } from './messages'
import { startRun } from './run'

vi.mock('@/api/client', () => ({ client: {} }))
vi.mock('@/platform', () => ({}))

const abort = vi.fn()
const listeners = { renamed: vi.fn(), ended: vi.fn() }
/**
 * Holds the handlers of the latest run only, since each call of `execute` overwrites it.
 */
let line: AgentHandlers

beforeEach(() => {
  vi.useFakeTimers()
  // The mocks are shared by all tests, so without this the call counts would carry over.
  vi.clearAllMocks()
  vi.spyOn(agentApi, 'execute').mockImplementation((_, handlers) => {
    line = handlers
    return { abort }
  })
})
afterEach(() => void vi.useRealTimers())

function begin() {
  const [, answer] = createMessagePair('神木块煤', 0)
  const run = startRun('神木块煤', 'own', answer, listeners)
  // Copied at once, so that a run keeps its own handlers after another has begun. This relies on
  // `startRun` calling `execute` before it returns.
  const { onEvent, onComplete, onError } = line
  return { answer, run, onComplete, onError, tell: (event: string, data: Record<string, unknown> = {}) => onEvent({ event, data }) }
}

const goodsCard = { a2uiMessages: [{ updateComponents: { components: [{ component: 'CoalProductList', products: [{ id: 1 }] }] } }] }

it('writes two characters at a time, and is complete with its cards after the last one', () => {
  const { answer, tell, onComplete } = begin()
  tell('RUN_STARTED', { answerId: 7, threadId: 'theirs' })
  expect(listeners.renamed).toHaveBeenCalledWith('theirs')
  tell('TOOL_CALL_START')
  expect(answer.progress).toBe('正在查询：相关信息...')
  // 𠮷 takes two UTF-16 units, so cutting by units instead of characters would split it.
  tell('TEXT_MESSAGE_CONTENT', { delta: '𠮷煤𠮷煤'.repeat(25) })
  tell('CUSTOM', { name: 'a2ui.ui', value: goodsCard })
  tell('RUN_FINISHED')
  onComplete()
  expect([answer.state, answer.content]).toEqual(['answer', '𠮷煤'])
  // The 100 characters need 50 steps. The first has already happened, so 49 ticks of 24 ms show
  // the rest, and only the tick after them completes the answer.
  vi.advanceTimersByTime(24 * 49)
  expect([answer.state, answer.content]).toEqual(['answer', '𠮷煤𠮷煤'.repeat(25)])
  vi.advanceTimersByTime(24)
  expect(answer).toMatchObject({ state: 'completed', answerId: '7', cards: [{ type: 'CoalProductList' }] })
  expect(listeners.ended).toHaveBeenCalledTimes(1)
})

// Both cases end without any text event, so the content has to come from the result or the fixed
// notice.
it.each([
  ['the summary of the result when no text was sent', { answer: { summary: '有货', recommendation: '先看化验单' } }, '有货\n\n建议：先看化验单'],
  ['a notice that it is done when nothing was sent', undefined, '本次查询已完成。'],
])('ends with %s', (_, result, content) => {
  const { answer, tell } = begin()
  tell('RUN_FINISHED', { result })
  vi.runAllTimers()
  expect(answer).toMatchObject({ state: 'completed', content })
})

it('keeps the written text and the first error message when the connection fails', () => {
  const { answer, tell, onComplete, onError } = begin()
  tell('TEXT_MESSAGE_CONTENT', { delta: '为您找到' })
  tell('CUSTOM', { name: 'a2ui.ui', value: goodsCard })
  tell('RUN_ERROR', { message: '查询人数较多' })
  onError(new Error('Mavvi请求失败'))
  onComplete()
  tell('TEXT_MESSAGE_CONTENT', { delta: '迟来的话' })
  vi.runAllTimers()
  // Only the first two characters were shown when the error came; the waiting 找到 and the card are
  // discarded, and the later error doesn't replace the first message.
  expect(answer).toMatchObject({ state: 'error', content: '为您', errorText: '查询人数较多', cards: [] })
  expect(listeners.ended).toHaveBeenCalledTimes(1)
})

it('ignores events after a stop, and leaves the next run alone', () => {
  const first = begin()
  first.tell('TEXT_MESSAGE_CONTENT', { delta: '为您找到' })
  first.run.stop()
  expect(abort).toHaveBeenCalledOnce()
  // The second run begins before the late events of the first arrive, so any state shared between
  // runs would show up in its answer.
  const second = begin()
  first.tell('TEXT_MESSAGE_CONTENT', { delta: '迟来的话' })
  first.onError(new Error('Mavvi请求失败'))
  vi.runAllTimers()
  expect(first.answer).toMatchObject({ state: 'completed', content: '为您' })
  expect(second.answer).toMatchObject({ state: 'loading', content: '' })
  expect(listeners.ended).toHaveBeenCalledTimes(1)
})

it('turns a complete answer into a failed one after a late error, but calls `ended` only once', () => {
  const { answer, tell, onError } = begin()
  tell('RUN_FINISHED')
  onError(new Error('登录状态已失效'))
  // No timer has run, so the notice must appear at once rather than two characters at a time.
  expect(answer).toMatchObject({ state: 'error', errorText: '登录状态已失效', content: '本次查询已完成。' })
  expect(listeners.ended).toHaveBeenCalledTimes(1)
})
