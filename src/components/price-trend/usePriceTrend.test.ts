import { beforeEach, expect, it, vi } from 'vitest'
import { effectScope, nextTick, shallowRef } from 'vue'
import type { GoodsItem } from '@/api/records/goods'
import { usePriceTrend } from './usePriceTrend'

const world = vi.hoisted(() => ({ ask: vi.fn() }))
vi.mock('@/platform', () => ({ whenOutdated: () => {} }))
vi.mock('@/api/goods', () => ({ goodsApi: { getPriceTrendByGoods: world.ask } }))

const chart = (...data: (number | null)[]) => ({ categories: data.map((_, i) => `${i + 1}日`), series: [{ name: '价格', data }], max: 620, min: 600 })
const answer = (data: object) => ({ ok: true, msg: '', data })

/** The responses by period: no prices for a week, but for a month and a year. */
const answers: Record<number, object> = { 1: answer(chart(null, null)), 2: answer(chart(600, 620)), 3: answer(chart(500)) }

const goods: GoodsItem = { id: 1, goods_show_name: '', product_type: '块煤', product_id: 5, settlement_mode: '一票' }

async function open(options = {}) {
  const shown = shallowRef<GoodsItem | undefined>(goods)
  const trend = effectScope().run(() => usePriceTrend(shown, options))!
  const settled = async () => {
    await nextTick()
    await vi.waitUntil(() => !trend.record.isFetching)
  }
  await settled()
  return {
    shown,
    trend,
    settled,
    state: () => [trend.periods.value.map(({ name }) => name).join(), trend.period.value?.name, trend.notice.value],
  }
}
/** The periods that were requested since the last call. */
const asked = () => world.ask.mock.calls.splice(0).map(([{ type }]) => type)

beforeEach(() => void world.ask.mockReset().mockImplementation(async ({ type }) => answers[type]))

it('offers the periods that have prices, and requests only the chosen one until the product changes', async () => {
  const { shown, trend, settled, state } = await open()
  expect(state()).toEqual(['近30天,近一年', '近30天', ''])
  expect([trend.hasTrend.value, trend.chart.value.series[0]?.data, trend.axis.value]).toEqual([true, [600, 620], [800, 400]])
  expect(asked()).toEqual([1, 2, 3])

  trend.choose(trend.periods.value[1]!)
  await settled()
  await trend.record.refresh()
  expect(state()).toEqual(['近30天,近一年', '近一年', ''])
  expect(asked()).toEqual([3, 3])

  shown.value = { ...goods, settlement_mode: '两票' }
  await settled()
  expect(asked()).toEqual([1, 2, 3])
})

it('starts again with each product if all periods are offered', async () => {
  const { shown, trend, settled, state } = await open({ all: true })
  expect(state()).toEqual(['近7天,近30天,近一年', '近30天', ''])
  trend.choose(trend.periods.value[0]!)
  await settled()
  expect(state().slice(1)).toEqual(['近7天', '暂无数据'])
  shown.value = undefined
  await settled()
  expect(asked()).toEqual([1, 2, 3, 1])
  shown.value = goods
  await settled()
  expect(state().slice(1)).toEqual(['近30天', ''])
})

it('keeps all periods when none has prices', async () => {
  world.ask.mockResolvedValue(answer({}))
  const { trend, state } = await open()
  expect([...state(), trend.hasTrend.value, trend.chart.value.series]).toEqual(['近7天,近30天,近一年', '近7天', '暂无数据', false, []])
})
