import type { ShallowRef } from 'vue'
import { onScopeDispose, ref, shallowRef, watch } from 'vue'
import { goodsApi } from '@/api/goods'
import type { PriceTrendChart } from '@/api/records/charts'
import type { GoodsItem } from '@/api/records/goods'
import { toast } from '@/platform'
import { chartAxisRange, hasChartData } from '@/utils/chart-data'
import { countOf } from '@/utils/numbers'
import { createRequestSequence, unwrapOkData } from '@/utils/request-guards'

const allPeriods = [
  { name: '近7天', type: 1 },
  { name: '近30天', type: 2 },
  { name: '近一年', type: 3 },
] as const

type Period = (typeof allPeriods)[number]

const emptyChart: Required<Pick<PriceTrendChart, 'categories' | 'series'>> = { categories: [], series: [] }

/**
 * How the price of a goods went. It first looks for the periods that have prices; then the user may choose one. With
 * `all` every period is offered, and each `load` begins anew with the first one that has prices.
 */
export function usePriceTrend(goods: Readonly<ShallowRef<GoodsItem | undefined>>, { all: offersAll = false } = {}) {
  const trendChart = shallowRef(emptyChart)
  const trendAxis = ref<[max: number, min: number]>([569, 460])
  const trendPeriods = shallowRef<readonly Period[]>(allPeriods)
  const trendPeriodIndex = ref(0)
  const hasTrend = ref(false)
  /** Stands in place of the chart. */
  const trendNotice = ref('')
  let periodChosen = false

  const loads = createRequestSequence()
  onScopeDispose(loads.invalidate)

  const keyOf = ({ product_id, settlement_mode }: Partial<GoodsItem> = {}) => `${product_id}|${settlement_mode}`
  let lastKey = ''

  // A sheet may open on another goods: nobody should see the last one's prices.
  watch(() => keyOf(goods.value), () => {
    loads.invalidate()
    trendChart.value = emptyChart
  }, { flush: 'sync' })

  async function load(all = true) {
    const number = loads.next()
    const { product_id, settlement_mode } = goods.value ?? {}
    if (!product_id)
      return void (trendNotice.value = '数据加载失败')
    const key = keyOf(goods.value)
    if (key !== lastKey || (all && offersAll)) {
      lastKey = key
      periodChosen = false
      trendPeriods.value = allPeriods
      trendPeriodIndex.value = 0
    }
    trendChart.value = emptyChart
    trendNotice.value = '加载中'
    const looksForPeriods = all && !periodChosen
    const asked = looksForPeriods ? allPeriods : trendPeriods.value.slice(trendPeriodIndex.value, trendPeriodIndex.value + 1)
    const kept: { period: Period; chart: PriceTrendChart }[] = []
    try {
      for (const period of asked) {
        const chart = unwrapOkData(await goodsApi.getPriceTrendByGoods({ product_id, settlement_mode, type: period.type }))
        if (!loads.current(number) || keyOf(goods.value) !== key)
          return
        if (periodChosen || hasChartData(chart))
          kept.push({ period, chart })
        if (offersAll && kept.length)
          break
      }
    }
    catch {
      if (loads.current(number))
        toast(trendNotice.value = '数据加载失败')
      return
    }
    if (looksForPeriods) {
      trendPeriods.value = kept.length && !offersAll ? kept.map(({ period }) => period) : allPeriods
      trendPeriodIndex.value = kept.length ? trendPeriods.value.indexOf(kept[0]!.period) : 0
      hasTrend.value = kept.length > 0
    }
    const chart = kept[0]?.chart
    trendNotice.value = hasChartData(chart) ? '' : '暂无数据'
    if (chart && !trendNotice.value) {
      trendAxis.value = chartAxisRange(countOf(chart.max), countOf(chart.min))
      trendChart.value = { categories: chart.categories, series: [chart.series ?? []].flat().slice(0, 1) }
    }
  }

  function choosePeriod(index: number) {
    periodChosen = true
    trendPeriodIndex.value = index
    return load(false)
  }

  return { trendChart, trendAxis, trendPeriods, trendPeriodIndex, hasTrend, trendNotice, beginsAnew: offersAll, load, choosePeriod, forgetLoads: loads.invalidate }
}
