import type { FilterEntry } from '@/api/types'
import type { PlaceEntry } from './city-picker/place-choice'

/** The start or end of a route as chosen in the picker: province, city, area and sometimes a mine area. Empty if nothing is chosen. */
export type RouteEnd = readonly PlaceEntry[]

const labelsOf = (end: RouteEnd) => end.map(({ label }) => label === '全部' ? undefined : label)
const mineOf = (end: RouteEnd) => labelsOf(end)[3]

/** The text shown in a field: "河北省,石家庄市,全部". */
export const endText = (end: RouteEnd): string =>
  [...end.slice(0, 3).map(({ label }) => label), mineOf(end)].filter(Boolean).join(',')

/** The filters for routes between two places. "全部" adds no filter. */
export function placeFilters(start: RouteEnd, end: RouteEnd): FilterEntry[] {
  const [startMine, endMine] = [mineOf(start), mineOf(end)]
  const entries: [field: string, value?: string][] = [
    ...['s_province', 's_city', 's_district'].map((field, level) => [field, labelsOf(start)[level]] as [string, string?]),
    ...['province', 'city', 'district'].map((field, level) => [field, labelsOf(end)[level]] as [string, string?]),
    ['start_address_type', startMine && '矿区'],
    ['start_address', startMine],
    ['end_address_type', endMine && '矿区'],
    ['end_address', endMine],
  ]
  return entries.filter(([, value]) => value).map(([field, value]) => ({ field, value }))
}
