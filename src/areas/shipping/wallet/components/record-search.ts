import type { WalletRecordKind } from '@/api/freight-network'
import type { FilterEntry } from '@/api/types'
import { formatDateByPattern } from '@/utils/time'

/** The filters of the record lists. Only freight payments can be found by date or waybill number. */
export interface RecordSearch {
  startDate: string
  endDate: string
  keyword: string
  by: 'transNo' | 'waybillNo'
}

const text = (date: Date) => formatDateByPattern(date, 'YYYY-MM-DD')

export const thisMonth = (today = new Date()): RecordSearch => ({
  startDate: text(new Date(today.getFullYear(), today.getMonth(), 1)),
  endDate: text(new Date(today.getFullYear(), today.getMonth() + 1, 0)),
  keyword: '',
  by: 'transNo',
})

export function toFilters(kind: WalletRecordKind, { startDate, endDate, keyword, by }: RecordSearch): FilterEntry[] {
  const isFreight = kind === 'freight-records'
  const word = keyword.trim()
  return ([
    { field: isFreight ? by : 'transNo', operation: '%', value: word },
    ...isFreight ? [{ field: 'startDate', operation: '=', value: startDate }, { field: 'endDate', operation: '=', value: endDate }] as const : [],
  ] satisfies FilterEntry[]).filter(({ value }) => value)
}
