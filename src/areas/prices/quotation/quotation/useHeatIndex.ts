import { computed, ref, shallowRef } from 'vue'
import { goodsApi } from '@/api/goods'
import { quotationApi } from '@/api/quotation'
import type { HeatCalendar } from '@/api/records/charts'
import { useRecord } from '@/blocks/records/useRecord'
import { trackButton } from '@/analytics/trackButton'
import { useLastWeek } from '@/composables/useLastWeek'
import { abortIfPageLeft, toast, whenOutdated, withLoadingBar, withMask } from '@/platform'
import { ossBaseUrl } from '@/settings'
import { hasChartData } from '@/utils/chart-data'
import { isMissing } from '@/utils/numbers'
import { openImagePreview } from '@/utils/preview'
import { unwrapOkData } from '@/utils/request-guards'
import { formatNow } from '@/utils/time'
import { heatChart, heatSeries, heatTitle, newestDay } from './heat'

/** The market heat index of one day, its trend over a range of days, and the days that can be chosen. */
export function useHeatIndex() {
  const requested = shallowRef({ day: formatNow('YYYY-MM-DD') })
  const points = useRecord(async () => {
    const { day } = requested.value
    return { day, lists: await goodsApi.getLastChartBase({ title: heatTitle, start: day }) }
  }, { watch: requested, keepPrevious: true, refresh: false })
  /** If the figures of a day can't be loaded, those of the day chosen before stay, and that day becomes the current one again. */
  const day = computed({
    get: () => points.state === 'failed' && points.value?.day || requested.value.day,
    set: day => void (requested.value = { day }),
  })
  const cards = computed(() => heatSeries.map(series => ({ series, point: points.value?.lists?.[series.name]?.[0] })))

  const range = useLastWeek()
  const chart = useRecord(async () => {
    const found = (await goodsApi.getDChartBase({ title: heatTitle, range: [1], ...range.value }))?.[1]
    return heatChart(found ?? { categories: [], series: [], minMax: [0, 0] })
  }, { watch: range, keepPrevious: true, refresh: false })

  const months = shallowRef<HeatCalendar>({})
  /** The day that is shown unless the user chooses another. */
  let newest = day.value
  async function loadDays() {
    months.value = unwrapOkData(await goodsApi.getDChartBaseData())
    const isNewest = day.value === newest
    newest = newestDay(months.value) ?? newest
    if (isNewest && day.value !== newest)
      day.value = newest
  }
  void withLoadingBar(loadDays()).catch(() => {})

  // The page may stay open overnight. An earlier day that the user has chosen stays.
  whenOutdated(() => void loadDays().catch(() => {}))

  // ---- The picture to share

  const sharing = ref(false)

  function findObstacle(): string | undefined {
    if (points.isFetching || chart.isFetching)
      return '数据加载中，请稍候'
    if (!cards.value.some(({ point }) => !isMissing(point?.axis_y)))
      return '当前日期暂无可用热度数据，暂不能生成分享图'
    if (!hasChartData(chart.value, true))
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
    const making = withMask('图片生成中', () => quotationApi.getHeatIndexShareImage({ date: day.value, ...range.value }).catch(() => undefined), { blocks: false })
    const answer = await abortIfPageLeft(making).finally(() => sharing.value = false)
    if (answer?.ok && answer.data)
      await openImagePreview({ imagePath: ossBaseUrl + answer.data })
    else
      toast(answer?.msg || '图片生成失败，请重试')
  }

  return { day, cards, range, chart, months, sharePicture }
}
