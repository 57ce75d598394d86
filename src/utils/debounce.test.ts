import { beforeEach, describe, expect, it, vi } from 'vitest'
import { effectScope } from 'vue'
import { createDebounced, createThrottled, debounce, throttleCall } from './debounce'

beforeEach(() => {
  vi.useFakeTimers()
  return () => vi.useRealTimers()
})

describe('debounce', () => {
  it('runs once, with the latest arguments, for all who wait', async () => {
    const action = vi.fn(async (text: string) => text.length)
    const callback = vi.fn()
    const search = createDebounced(action, 100, { callback })
    const answers = Promise.all(['煤', '煤矿', '煤矿石'].map(text => search(text)))
    vi.advanceTimersByTime(99)
    expect(action).not.toHaveBeenCalled()
    vi.advanceTimersByTime(1)
    expect(await answers).toEqual([3, 3, 3])
    expect(action).toHaveBeenCalledOnce()
    expect(callback).toHaveBeenCalledExactlyOnceWith(3)
  })

  it('rejects the waiting callers when it is cancelled or the action fails', async () => {
    const search = createDebounced(() => {
      throw new Error('broken')
    }, 100)
    const dropped = search()
    search.cancel('left')
    await expect(dropped).rejects.toBe('left')
    const broken = search()
    vi.advanceTimersByTime(100)
    await expect(broken).rejects.toThrow('broken')
  })

  it('runs in the middle of a long burst after the maximum wait', () => {
    const action = vi.fn()
    const save = createDebounced(action, 100, { maxWait: 250 })
    for (let calls = 0; calls < 10; calls++) {
      void save()
      vi.advanceTimersByTime(50)
    }
    expect(action).toHaveBeenCalledTimes(2)
  })

  it('lets the first tap count when immediate', async () => {
    const order = vi.fn((count: number) => count)
    const submit = debounce(order, 1000, true)
    const answers = [submit(1), submit(2)]
    expect(order).toHaveBeenCalledOnce()
    expect(await Promise.all(answers)).toEqual([1, 1])
    vi.advanceTimersByTime(1000)
    expect(await submit(3)).toBe(3)
  })
})

describe('throttle', () => {
  it('runs the first call at once and the latest at the end', () => {
    const action = vi.fn((text: string) => text)
    const search = createThrottled(action, 500)
    expect([search('a'), search('b'), search('c')]).toEqual(['a', 'a', 'a'])
    vi.advanceTimersByTime(500)
    expect(action.mock.calls).toEqual([['a'], ['c']])
    expect(search('d')).toBe('c') // a new period began with the run at the end
    search.cancel()
    vi.advanceTimersByTime(500)
    expect(action).toHaveBeenCalledTimes(2)
  })

  it('goes on when the clock is set back', () => {
    const action = vi.fn()
    const search = createThrottled(action, 500, { trailing: false })
    search()
    vi.setSystemTime(Date.now() - 3_600_000)
    search()
    expect(action).toHaveBeenCalledTimes(2)
  })

  it('drops further taps, or gathers them when not immediate', () => {
    const tapped = vi.fn((count: number) => count)
    const save = throttleCall(tapped, 5000)
    expect([save(1), save(2)]).toEqual([1, 1])
    vi.advanceTimersByTime(5000)
    expect(tapped).toHaveBeenCalledOnce()
    const later = throttleCall(tapped, 5000, false)
    expect([later(3), later(4)]).toEqual([undefined, undefined])
    vi.advanceTimersByTime(5000)
    expect(tapped.mock.lastCall).toEqual([4])
    expect(tapped).toHaveBeenCalledTimes(2)
  })
})

it('runs nothing after the component was unmounted', () => {
  const action = vi.fn()
  const scope = effectScope()
  scope.run(() => {
    void debounce(action, 100)()
    throttleCall(action, 100, false)()
  })
  scope.stop()
  vi.advanceTimersByTime(100)
  expect(action).not.toHaveBeenCalled()
})
