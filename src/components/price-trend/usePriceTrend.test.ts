import { beforeEach, expect, it, vi } from 'vitest'
import { effectScope, shallowRef } from 'vue'
import type { GoodsItem } from '@/api/records/goods'
import { usePriceTrend } from './usePriceTrend'

const world = vi.hoisted(() => ({ ask: vi.fn(), toast: vi.fn() }))
vi.mock('@/platform', () => ({ toast: world.toast }))
vi.mock('@/api/goods', () => ({ goodsApi: { getPriceTrendByGoods: world.ask } }))

const chart = (...data: (number | null)[]) => ({ categories: data.map((_, i) => `${i + 1}日`), series: [{ name: '价格', data }], max: 620, min: 600 })
const answer = (data: object) => ({ ok: true, msg: '', data })

/** The periods by their number: a week without prices, a month and a year with them. */
const answers: Record<number, object> = { 1: answer(chart(null, null)), 2: answer(chart(600, 620)), 3: answer(chart(500)) }

function open(options = {}) {
  const goods = shallowRef<GoodsItem | undefined>({ id: 1, goods_show_name: '', product_type: '块煤', product_id: 5, settlement_mode: '一票' })
  const scope = effectScope()
  return { goods, close: () => scope.stop(), trend: scope.run(() => usePriceTrend(goods, options))! }
}
const asked = () => world.ask.mock.calls.map(([{ type }]) => type)
const names = ({ trendPeriods }: ReturnType<typeof usePriceTrend>) => trendPeriods.value.map(({ name }) => name)

beforeEach(() => {
  world.toast.mockClear()
  world.ask.mockReset().mockImplementation(async ({ type }) => answers[type])
})

it('offers the periods that have prices; a chosen one is asked for alone until the goods changes', async () => {
  const { goods, trend } = open()
  await trend.load()
  expect(names(trend)).toEqual(['近30天', '近一年'])
  expect([trend.hasTrend.value, trend.trendChart.value.series[0]?.data, trend.trendAxis.value]).toEqual([true, [600, 620], [800, 400]])

  world.ask.mockClear()
  await trend.choosePeriod(1)
  await trend.load()
  expect(asked()).toEqual([3, 3])

  goods.value = { ...goods.value!, settlement_mode: '两票' }
  await trend.load()
  expect(asked()).toEqual([3, 3, 1, 2, 3])
})

it('with all periods on offer, begins anew each time it opens', async () => {
  const { trend } = open({ all: true })
  const shown = () => [trend.trendPeriodIndex.value, trend.trendNotice.value]
  await trend.load()
  expect(shown()).toEqual([1, ''])
  await trend.choosePeriod(0)
  expect(shown()).toEqual([0, '暂无数据'])
  await trend.load()
  expect(shown()).toEqual([1, ''])
})

it('keeps all periods when none has prices', async () => {
  world.ask.mockResolvedValue(answer({}))
  const { trend } = open()
  await trend.load()
  expect([names(trend).length, trend.hasTrend.value, trend.trendChart.value.series]).toEqual([3, false, []])
})

it('says once that a load failed, and nothing about one that is out of date', async () => {
  world.ask.mockResolvedValue({ ok: false, msg: '' })
  const { trend, close } = open()
  await Promise.all([trend.load(), trend.load()])
  expect(world.toast.mock.calls).toEqual([['数据加载失败']])
  const late = trend.load()
  close()
  await late
  expect(world.toast).toHaveBeenCalledTimes(1)
})
