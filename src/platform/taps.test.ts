import { beforeEach, expect, it, vi } from 'vitest'
import { hearTap, restTap } from './taps'

beforeEach(() => {
  vi.useFakeTimers()
  return () => vi.useRealTimers()
})

/** Whether what lies there hears it. */
function tap(x = 100, detail = 1): boolean {
  const stopImmediatePropagation = vi.fn()
  hearTap({ clientX: x, clientY: 300, detail, stopImmediatePropagation, preventDefault() {} } as unknown as MouseEvent)
  return !stopImmediatePropagation.mock.calls.length
}

it('lets the second tap of a double tap miss what the first one has changed', () => {
  const begun = performance.now()
  expect(tap()).toBe(true)
  vi.advanceTimersByTime(40)
  restTap(begun)
  vi.advanceTimersByTime(140)
  expect([tap(), tap(100, 0), tap(300)]).toEqual([false, true, true])
  expect(tap()).toBe(true)

  restTap(performance.now())
  vi.advanceTimersByTime(400)
  expect(tap()).toBe(true)
})

it('holds nobody up after work that no tap began', () => {
  tap()
  vi.advanceTimersByTime(5000)
  restTap(performance.now())
  expect(tap()).toBe(true)
})
