import { computed, onUnmounted, ref, shallowRef, watch } from 'vue'
import { goodsApi } from '@/api/goods'
import { quotationApi } from '@/api/quotation'
import type { HeatCalendar, HeatIndexPoint } from '@/api/records/charts'
import { useLatest } from '@/components/place-picker/useLatest'
import { trackButton } from '@/hooks/trackButton'
import { toast, whenHidden, withMask } from '@/platform'
import { ossBaseUrl } from '@/settings'
import { hasChartData } from '@/utils/chart-data'
import { openImagePreview } from '@/utils/preview'
import { createRequestSequence } from '@/utils/request-guards'
import { formatDateByPattern } from '@/utils/time'
import type { HeatChart } from './heat'
import { hasValue, heatChart, heatSeries, heatTitle, newestDay } from './heat'

const dayBack = (days: number) => formatDateByPattern(new Date(Date.now() - days * 86_400_000), 'YYYY-MM-DD')

/** The heat of the market on one day, its way over some days, and the days that can be chosen. */
export function useHeatIndex() {
  const day = ref(dayBack(0))
  const points = useLatest<Record<string, HeatIndexPoint[]>>()
  const range = ref({ start: dayBack(6), end: dayBack(0) })
  const chart = useLatest<HeatChart>()

  const cards = computed(() => heatSeries.map(series => ({ series, point: points.value.value?.[series.name]?.[0] })))

  // A failure leaves what was shown; the user has been told.
  watch(day, day => void points.load(() => goodsApi.getLastChartBase({ title: heatTitle, start: day })).catch(() => {}), { immediate: true })
  watch(range, range => void chart.load(async () => {
    const found = (await goodsApi.getDChartBase({ title: heatTitle, range: [1], ...range }))?.[1]
    return found && heatChart(found)
  }).catch(() => {}), { immediate: true })

  const months = shallowRef<HeatCalendar>({})
  void withMask('加载中', async () => {
    const { data } = await goodsApi.getDChartBaseData()
    months.value = data ?? {}
    day.value = newestDay(months.value) ?? day.value
  }).catch(() => {})

  // ---- The picture to share

  const sharing = ref(false)
  const pictures = createRequestSequence()
  whenHidden(pictures.invalidate)
  onUnmounted(pictures.invalidate)

  function findObstacle(): string | undefined {
    if (points.loading.value || chart.loading.value)
      return '数据加载中，请稍候'
    if (!cards.value.some(({ point }) => hasValue(point?.axis_y)))
      return '当前日期暂无可用热度数据，暂不能生成分享图'
    if (!hasChartData(chart.value.value, true))
      return '当前日期区间暂无有效趋势数据，暂不能生成分享图'
  }

  async function sharePicture() {
    if (sharing.value)
      return
    const obstacle = findObstacle()
    if (obstacle)
      return toast(obstacle)
    void trackButton('quotation_page_heat_share_image')
    sharing.value = true
    const number = pictures.next()
    const answer = await withMask('图片生成中', () => quotationApi.getHeatIndexShareImage({ date: day.value, ...range.value }).catch(() => undefined))
    sharing.value = false
    if (!pictures.current(number))
      return // the user has gone on
    if (answer?.ok && answer.data)
      await openImagePreview({ imagePath: ossBaseUrl + answer.data })
    else
      toast(answer?.msg || '图片生成失败，请重试')
  }

  return { day, cards, range, chart: chart.value, months, sharePicture }
}
