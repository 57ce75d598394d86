import { expect, it } from 'vitest'
import { thisMonth, toFilters } from './record-search'

const search = thisMonth(new Date(2024, 1, 15))
const dates = [{ field: 'startDate', operation: '=', value: '2024-02-01' }, { field: 'endDate', operation: '=', value: '2024-02-29' }]

it.each([
  ['freight-records', {}, dates],
  ['freight-records', { keyword: ' 77 ', by: 'waybillNo' }, [{ field: 'waybillNo', operation: '%', value: '77' }, ...dates]],
  ['freight-records', { keyword: '77' }, [{ field: 'transNo', operation: '%', value: '77' }, ...dates]],
  ['recharge-records', { keyword: '77' }, [{ field: 'transNo', operation: '%', value: '77' }]],
  ['withdrawal-records', { keyword: '  ' }, []],
] as const)('finds %s by %j', (kind, change, filters) => expect(toFilters(kind, { ...search, ...change })).toEqual(filters))
