import { computed, onUnmounted, ref, shallowRef, watch } from 'vue'
import { goodsApi } from '@/api/goods'
import { quotationApi } from '@/api/quotation'
import type { HeatCalendar, HeatIndexPoint } from '@/api/records/charts'
import { useLatest } from '@/components/place-picker/useLatest'
import { trackButton } from '@/analytics/trackButton'
import { showReading, toast, whenHidden, whenOutdated, withMask } from '@/platform'
import { ossBaseUrl } from '@/settings'
import { hasChartData } from '@/utils/chart-data'
import { openImagePreview } from '@/utils/preview'
import { createRequestSequence, unwrapOkData } from '@/utils/request-guards'
import { formatDateByPattern } from '@/utils/time'
import type { HeatChart } from './heat'
import { hasValue, heatChart, heatSeries, heatTitle, newestDay } from './heat'

const dayBack = (days: number) => formatDateByPattern(new Date(Date.now() - days * 86_400_000), 'YYYY-MM-DD')
const lastWeek = () => ({ start: dayBack(6), end: dayBack(0) })

/** The heat of the market on one day, its way over some days, and the days that can be chosen. */
export function useHeatIndex() {
  const day = ref(dayBack(0))
  const points = useLatest<Record<string, HeatIndexPoint[]>>()
  let offered = lastWeek()
  const range = shallowRef(offered)
  const chart = useLatest<HeatChart>()

  const cards = computed(() => heatSeries.map(series => ({ series, point: points.value.value?.[series.name]?.[0] })))

  // A failure leaves what was shown; the user has been told.
  const loadPoints = () => void points.load(() => goodsApi.getLastChartBase({ title: heatTitle, start: day.value })).catch(() => {})
  watch(day, loadPoints, { immediate: true })

  const isFailed = ref(false)
  async function loadChart() {
    isFailed.value = false
    await chart.load(async () => {
      const found = (await goodsApi.getDChartBase({ title: heatTitle, range: [1], ...range.value }))?.[1]
      return heatChart(found ?? { categories: [], series: [], minMax: [0, 0] })
    }).catch(() => isFailed.value = true)
  }
  watch(range, loadChart, { immediate: true })

  const months = shallowRef<HeatCalendar>({})
  /** The day that is shown unless the user chooses another. */
  let newest = day.value
  async function loadDays() {
    months.value = unwrapOkData(await goodsApi.getDChartBaseData())
    const isNewest = day.value === newest
    newest = newestDay(months.value) ?? newest
    if (isNewest)
      day.value = newest
  }
  void showReading(loadDays()).catch(() => {})

  // A page may stay open overnight. What the user has chosen stays.
  whenOutdated(() => {
    loadDays().catch(() => {})
    if (!points.value.value)
      loadPoints()
    if (range.value === offered && offered.end !== dayBack(0))
      range.value = offered = lastWeek()
    else if (isFailed.value)
      void loadChart()
  })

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
    const answer = await withMask('图片生成中', () => quotationApi.getHeatIndexShareImage({ date: day.value, ...range.value }).catch(() => undefined), { blocks: false })
    sharing.value = false
    if (!pictures.current(number))
      return // the user has gone on
    if (answer?.ok && answer.data)
      await openImagePreview({ imagePath: ossBaseUrl + answer.data })
    else
      toast(answer?.msg || '图片生成失败，请重试')
  }

  return { day, cards, range, chart: chart.value, isFailed, loadChart, months, sharePicture }
}
