import type { ChartInBounds, HeatCalendar, HeatIndexPoint } from '@/api/records/charts'
import { formatTimeByMode } from '@/utils/time'

/** The title by which the market heat index is requested. */
export const heatTitle = '市场热度指数'

/** The two lines of the index, in the order in which they are shown. */
export const heatSeries = [
  {
    name: '贸易商采购热度',
    event: 'coal_loading_trend',
    meaning: '产地重点煤厂昨日的采购情况，环比增加证明煤厂采购变多，环比减少证明煤厂采购变少。',
  },
  {
    name: '下游终端采购热度',
    event: 'downstream_purchase_trend',
    meaning: '下游客户昨日的购买情况，环比增加证明客户采购变多，环比减少证明客户采购变少。',
  },
] as const

export type HeatSeries = (typeof heatSeries)[number]

export const thermometerMeanings = ['两天连续增加', '两天连续减少', '本期环比增加，上期环比减少', '本期环比减少，上期环比增加', '其他情况']

/** "+ 2.5" is a rise, " -1" a fall. Values that aren't numbers count as a fall. */
export function heatChange(memo: HeatIndexPoint['memo'] | undefined): { text: string; way: 'up' | 'down' | 'none' } {
  if (memo !== undefined && memo !== '' && Number(memo) === 0)
    return { text: String(memo), way: 'none' }
  return Number(memo) > 0 ? { text: `+ ${memo}`, way: 'up' } : { text: ` ${memo ?? ''}`, way: 'down' }
}

/** The last day that has an index; nothing when there is none. */
export function newestDay(months: HeatCalendar): string | undefined {
  const days = Object.values(months).flat(2).flatMap(({ flag, buyCDhart }) => (flag && buyCDhart?.axis_x) || [])
  return days.sort().at(-1)
}

const rankOf = (name: string) => heatSeries.findIndex(series => series.name === name) + 1 || heatSeries.length + 1

export const heatChart = ({ categories, series, minMax: [min, max] }: Required<ChartInBounds>) => ({
  categories: categories.map(day => formatTimeByMode(day, 5)),
  series: [...series].sort((a, b) => rankOf(a.name) - rankOf(b.name)),
  min,
  max,
})
