import { beforeEach, expect, it, vi } from 'vitest'
import { effectScope, nextTick, watch } from 'vue'
import { delayedRef } from './delayedRef'
import { useDelayedLoading } from './useDelayedLoading'
import { usePaywall, useVipInfo } from './useVipInfo'

const platform = vi.hoisted(() => ({ masks: 0, page: {}, shown: [] as (() => void)[], user: undefined as number | undefined, answer: {} as object }))

vi.mock('@/platform', () => ({
  pageStack: () => [{ query: platform.page }],
  startLoadingBar: () => {
    platform.masks++
    return () => platform.masks--
  },
  whenEvent: () => {},
  whenShown: (run: () => void) => platform.shown.push(run),
}))
vi.mock('./useUser', () => ({ userId: () => platform.user }))
vi.mock('@/api/sale-order', () => ({ saleOrderApi: { isVip: async () => platform.answer } }))

beforeEach(() => {
  vi.useFakeTimers()
  return () => vi.useRealTimers()
})

it.each([
  ['quick work', 300, []],
  ['work that ends as the indicator comes', 700, [500, 1700]],
  ['longer work', 1200, [500, 1200]],
  ['work that never ends', Infinity, [500, 8000]],
])('covers the page for %s', (_, lasts, covered) => {
  const { showLoading, hideLoading } = useDelayedLoading()
  const changes: number[] = []
  let masks = 0
  showLoading()
  for (let time = 0; time <= 10_000; time += 100) {
    if (time === lasts)
      hideLoading()
    if (masks !== platform.masks)
      changes.push(time)
    masks = platform.masks
    vi.advanceTimersByTime(100)
  }
  expect(changes).toEqual(covered)
})

it('shows nothing on a page that was opened meanwhile', () => {
  useDelayedLoading().showLoading()
  platform.page = {}
  vi.advanceTimersByTime(500)
  expect(platform.masks).toBe(0)
})

it('changes a delayed value once, after the last keystroke', () => {
  const text = delayedRef('')
  const heard = vi.fn()
  const scope = effectScope()
  scope.run(() => watch(text, heard, { flush: 'sync' }))
  text.value = '煤'
  vi.advanceTimersByTime(199)
  text.value = '煤矿'
  vi.advanceTimersByTime(199)
  expect(text.value).toBe('')
  vi.advanceTimersByTime(1)
  expect(text.value).toBe('煤矿')
  expect(heard).toHaveBeenCalledOnce()
  scope.stop()
})

it('lets members in, and loads a list again that was shortened without a membership', async () => {
  const load = vi.fn()
  const scope = effectScope()
  const { vipMaskShow, activate, setIsCb } = scope.run(() => useVipInfo(load))!
  const show = async () => {
    platform.shown.forEach(run => run())
    await vi.advanceTimersByTimeAsync(0)
    await nextTick()
  }
  await show()
  expect(vipMaskShow.value).toBe(true)

  platform.user = 1
  platform.answer = { ok: true, data: true, msg: '到期时间：2026-01-31' }
  await show()
  await show()
  expect([vipMaskShow.value, activate.value, load.mock.calls.length]).toEqual([false, '2026-01-31', 1])

  setIsCb(true)
  await show()
  await show()
  expect(load).toHaveBeenCalledTimes(2)

  platform.answer = { ok: true, data: false, msg: '' }
  await show()
  expect([vipMaskShow.value, activate.value]).toEqual([true, ''])
  scope.stop()
})

it.each([
  ['a member\'s list waits for the check, and is read once', 300, [false], 0],
  ['a list that was shortened during a slow check is loaded again', 3000, [true], 1],
])('%s', async (_, checkTakes, cuts, reloads) => {
  const reload = vi.fn()
  const scope = effectScope()
  platform.shown.length = 0
  platform.user = undefined
  const isNoMember = scope.run(() => usePaywall(reload))!
  platform.shown.forEach(run => run()) // nobody is signed in: the mask is shown
  platform.user = 1
  platform.answer = new Promise(resolve => setTimeout(resolve, checkTakes, { ok: true, data: true, msg: '' }))
  platform.shown.forEach(run => run())
  const told: boolean[] = []
  void isNoMember().then(isCut => told.push(isCut))
  await vi.advanceTimersByTimeAsync(5000)
  expect([told, reload.mock.calls.length]).toEqual([cuts, reloads])
  scope.stop()
})
