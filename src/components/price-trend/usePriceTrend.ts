import type { ShallowRef } from 'vue'
import { computed, shallowRef, watch } from 'vue'
import { goodsApi } from '@/api/goods'
import type { PriceTrendChart } from '@/api/records/charts'
import type { GoodsItem } from '@/api/records/goods'
import { useRecord } from '@/blocks/records/useRecord'
import { RefusalError } from '@/platform/errors'
import { chartAxisRange, hasChartData } from '@/utils/chart-data'
import { numberOrZero } from '@/utils/numbers'
import { findFirstInParallel, unwrapOkData } from '@/utils/request-guards'

const allPeriods = [
  { name: '近7天', type: 1 },
  { name: '近30天', type: 2 },
  { name: '近一年', type: 3 },
] as const

type Period = (typeof allPeriods)[number]
interface Shown { period: Period; chart?: PriceTrendChart }

/**
 * The price trend of a product, loaded as soon as the product is known. It starts with the shortest period that has prices. The
 * user can then choose another period with prices or, with `all`, any period.
 */
export function usePriceTrend(goods: Readonly<ShallowRef<GoodsItem | undefined>>, { all = false } = {}) {
  const requested = shallowRef<readonly Period[]>(allPeriods)
  const withPrices = shallowRef<readonly Period[]>([])
  const subject = computed(() => `${goods.value?.product_id}|${goods.value?.settlement_mode}`)
  watch(subject, () => requested.value = allPeriods, { flush: 'sync' })

  const record = useRecord(async (signal) => {
    const { product_id, settlement_mode } = goods.value ?? {}
    if (!product_id)
      return undefined
    const findsPeriods = requested.value === allPeriods
    const load = async (period: Period): Promise<Shown> => {
      const chart = await goodsApi.getPriceTrendByGoods({ product_id, settlement_mode, type: period.type }).then(unwrapOkData).catch(() => {
        throw new RefusalError('数据加载失败')
      })
      return { period, chart }
    }
    const hasPrices = ({ chart }: Shown) => hasChartData(chart)
    const found = all
      ? [await findFirstInParallel(requested.value, load, hasPrices, signal)].flatMap(first => first?.found ? first.data : [])
      : (await Promise.all(requested.value.map(load))).filter(hasPrices)
    if (signal.aborted)
      return undefined
    if (findsPeriods)
      withPrices.value = found.map(({ period }) => period)
    return found[0] ?? { period: requested.value[0]! }
  }, { watch: [subject, requested], refresh: false })

  const chart = computed(() => record.value?.chart)
  const periods = computed(() => !all && withPrices.value.length ? withPrices.value : allPeriods)
  return {
    record,
    periods,
    period: computed(() => record.value?.period ?? (requested.value === allPeriods ? periods.value : requested.value)[0]),
    choose: (period: Period) => void (requested.value = [period]),
    hasTrend: computed(() => withPrices.value.length > 0),
    chart: computed(() => ({ categories: chart.value?.categories ?? [], series: [chart.value?.series ?? []].flat().slice(0, 1) })),
    axis: computed(() => chartAxisRange(numberOrZero(chart.value?.max), numberOrZero(chart.value?.min))),
    /** Shown instead of the chart. */
    notice: computed(() => chart.value ? '' : { loading: '加载中', ready: '暂无数据', failed: '数据加载失败', gone: '数据加载失败' }[record.state]),
  }
}
