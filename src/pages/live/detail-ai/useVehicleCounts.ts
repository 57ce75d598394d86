import { reactive, ref } from 'vue'
import { deviceFlowApi } from '@/api/device-flow'
import type { VehicleCountStats } from '@/api/records/cameras'
import type { ChartInBounds } from '@/api/records/charts'
import type { ApiResponse } from '@/api/types'
import { sensorsTrack } from '@/hooks/useSensors'
import { toast } from '@/platform'
import { createRequestSequence } from '@/utils/request-guards'
import { formatDateTime } from '@/utils/time'
import type { DayRange } from './calendar'

interface Period {
  /** What the total is compared with. */
  before: string
  ask(query: { ip: string }): Promise<ApiResponse<VehicleCountStats>>
}

export const periods = {
  当天: { before: '较昨天', ask: deviceFlowApi.getDevicePushNowData },
  近一周: { before: '较上周', ask: deviceFlowApi.getDevicePushWeekData },
  近一月: { before: '较上月', ask: deviceFlowApi.getDevicePushMonthData },
} satisfies Record<string, Period>

export type PeriodName = keyof typeof periods

/** From ten thousand on in 万辆. */
export function countText(count: number): { value: string; unit: string } {
  return count < 10_000 ? { value: String(count), unit: '辆' } : { value: String(Number((count / 10_000).toFixed(2))), unit: '万辆' }
}

/** The lorries that a camera has counted: of a period, or of chosen days. */
export function useVehicleCounts(ip: string) {
  /** Nothing while chosen days are shown. */
  const period = ref<PeriodName | undefined>('当天')
  const range = ref<DayRange>({ start: '', end: '' })
  const counts = reactive({
    total: 0,
    difference: 0,
    upTo: '',
    chart: { categories: [], series: [], minMax: [0, 1000] } as ChartInBounds,
  })
  const newest = createRequestSequence()

  async function load() {
    const number = newest.next()
    const { start, end } = range.value
    const name = period.value
    counts.upTo = ''
    void sensorsTrack('traffic_situation_chart_filter', { storage: JSON.stringify({ ip, date_range: name ?? `${start}-${end}` }) }, { category: 'custom' })
    const { ok, msg, data } = await (name
      ? periods[name].ask({ ip })
      : deviceFlowApi.getDevicePushAppointData({ ip, start_time: start, end_time: end }))
    if (!newest.current(number))
      return
    if (!ok)
      return toast(msg)
    const { totalVehicles = 0, yesTotalVehicles = 0, nowTime, chart } = data
    counts.total = totalVehicles
    counts.difference = Math.round((totalVehicles - yesTotalVehicles) * 100) / 100
    counts.upTo = !nowTime ? '' : name === '当天' ? `${nowTime}点` : formatDateTime(nowTime, '{m}月{d}日') ?? ''
    counts.chart = { categories: chart?.categories ?? [], series: chart?.series ?? [], minMax: [chart?.minMax?.[0] || 0, chart?.minMax?.[1] || 1000] }
  }

  return {
    period,
    range,
    counts,
    load,
    showPeriod(name: PeriodName) {
      period.value = name
      range.value = { start: '', end: '' }
      return load()
    },
    showRange(chosen: DayRange) {
      period.value = undefined
      range.value = chosen
      return load()
    },
  }
}
