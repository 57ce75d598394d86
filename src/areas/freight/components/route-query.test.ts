/*
 * Checks which filters a chosen start and end add to a request, and how an end is written as text.
 * The fields of the start begin with `s_`, apart from those for a mine.
 */
import { expect, it } from 'vitest'
import { endText, placeFilters } from './route-query'

/**
 * The codes can stay empty, as only labels are read.
 */
const end = (...labels: string[]) => labels.map(label => ({ label, value: '' }))
const filters = (...ends: Parameters<typeof placeFilters>) => placeFilters(...ends).map(({ field, value }) => `${field}=${value}`)

it.each([
  [end('河北省', '全部', '全部'), [], ['s_province=河北省']],
  [end('河北省', '保定市', '全部'), end('山西省', '全部', '全部'), ['s_province=河北省', 's_city=保定市', 'province=山西省']],
  [end('陕西省', '榆林市', '神木市', '柳澄梁煤矿'), [], ['s_province=陕西省', 's_city=榆林市', 's_district=神木市', 'start_address_type=矿区', 'start_address=柳澄梁煤矿']],
  [[], end('陕西省', '榆林市', '神木市', '全部'), ['province=陕西省', 'city=榆林市', 'district=神木市']],
])('asks for the routes from %j to %j', (start, to, asked) => {
  expect(filters(start, to)).toEqual(asked)
})

it('shows the levels of a place, but no mine unless one was chosen', () => {
  // The fourth "全部" is dropped, the third one stays.
  expect(endText(end('陕西省', '榆林市', '全部', '全部'))).toBe('陕西省,榆林市,全部')
  expect(endText(end('陕西省', '榆林市', '神木市', '柳澄梁煤矿'))).toBe('陕西省,榆林市,神木市,柳澄梁煤矿')
})
