import type { FilterEntry } from '@/api/types'
import type { PlaceEntry } from '../../components/city-picker/place-choice'

const all = '全部'

/** Filters by a city, "甘肃省-兰州市", or by all addresses that start with "甘肃省-". */
const address = (field: string, [province, city]: readonly PlaceEntry[]): FilterEntry[] => !province
  ? []
  : city?.label === all
    ? [{ field, value: `${province.label}-`, operation: '%' }]
    : [{ field, value: `${province.label}-${city?.label}`, operation: '=' }]

/** The filters for road routes from Xinjiang, limited to the chosen places. */
export const roadFilters = (start: readonly PlaceEntry[], end: readonly PlaceEntry[]): FilterEntry[] => [
  ...Object.entries({ s_province: '新疆维吾尔自治区', show_quote: 0, route_type: 1, start_address_type: '自定义', end_address_type: '自定义' })
    .map(([field, value]): FilterEntry => ({ field, value, operation: '=' })),
  ...address('start_address', start),
  ...address('end_address', end),
]

/** The filters for rail routes. Here the first level is a railway bureau instead of a province, the second a station instead of a city. */
export const railFilters = (start: readonly PlaceEntry[], end: readonly PlaceEntry[]): FilterEntry[] =>
  Object.entries({ start, end }).flatMap(([side, [bureau, station]]): FilterEntry[] => bureau
    ? [
        { field: `${side}_railways_bureau`, value: bureau.label, operation: '=' },
        ...station && station.label !== all ? [{ field: `${side}_station`, value: station.label, operation: '=' as const }] : [],
      ]
    : [])

/** Converts "甘肃省-兰州市-城关区" to a search result for the place picker. */
export function readPlace(text: string) {
  const [province, city, area] = text.split('-').map(label => ({ label, value: label }))
  return { ...province, children: [{ ...city, children: [{ ...area }] }] }
}

/** Rounds down to whole yuan. A missing price becomes a dash. */
export const wholeYuan = (price?: number | null): string => price ? String(Math.floor(price)) : ' — '
