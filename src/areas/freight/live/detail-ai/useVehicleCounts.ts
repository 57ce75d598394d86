import { computed, shallowRef, watch } from 'vue'
import { deviceFlowApi } from '@/api/device-flow'
import type { VehicleCountStats } from '@/api/records/cameras'
import type { ChartInBounds } from '@/api/records/charts'
import type { ApiResponse } from '@/api/types'
import { useRecord } from '@/blocks/records/useRecord'
import { sensorsTrack } from '@/analytics/useSensors'
import { unwrapOkData } from '@/utils/request-guards'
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

/** Counts from 10,000 on are given in 万辆. */
export function countText(count: number): { value: string; unit: string } {
  return count < 10_000 ? { value: String(count), unit: '辆' } : { value: String(Number((count / 10_000).toFixed(2))), unit: '万辆' }
}

interface Counts {
  /** Undefined if the user has chosen days in the calendar. */
  period?: PeriodName
  range: DayRange
  total: number
  difference: number
  upTo: string
  chart: Required<ChartInBounds>
}

const noDays: DayRange = { start: '', end: '' }

/** The number of trucks that a camera has counted, either in a fixed period or between two days. */
export function useVehicleCounts(ip: string) {
  const chosen = shallowRef<{ period?: PeriodName; range: DayRange }>({ period: '当天', range: noDays })
  watch(chosen, ({ period, range: { start, end } }) => {
    void sensorsTrack('traffic_situation_chart_filter', { storage: JSON.stringify({ ip, date_range: period ?? `${start}-${end}` }) }, { category: 'custom' })
  }, { immediate: true })
  const counts = useRecord(ask, { watch: chosen, keepPrevious: true })
  /** If a request fails, the previous counts stay visible, so the previous choice is shown as the current one. */
  const shown = computed(() => counts.state === 'failed' && counts.value || chosen.value)

  async function ask(): Promise<Counts> {
    const { period: name, range: { start, end } } = chosen.value
    const answer = await (name
      ? periods[name].ask({ ip })
      : deviceFlowApi.getDevicePushAppointData({ ip, start_time: start, end_time: end }))
    const { totalVehicles = 0, yesTotalVehicles = 0, nowTime, chart }: Partial<VehicleCountStats> = unwrapOkData(answer)
    return {
      period: name,
      range: { start, end },
      total: totalVehicles,
      difference: Math.round((totalVehicles - yesTotalVehicles) * 100) / 100,
      // `formatDateTime` returns null for "0", which isn't a date.
      upTo: !nowTime ? '' : name === '当天' ? `${nowTime}点` : formatDateTime(nowTime, '{m}月{d}日') ?? '',
      chart: { categories: chart?.categories ?? [], series: chart?.series ?? [], minMax: [chart?.minMax?.[0] || 0, chart?.minMax?.[1] || 1000] },
    }
  }

  return {
    shown,
    counts,
    showPeriod: (period: PeriodName) => void (chosen.value = { period, range: noDays }),
    showRange: (range: DayRange) => void (chosen.value = { range }),
  }
}
