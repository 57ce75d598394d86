/*
 * Checks which filters the queries for bought and sold settlements contain, and that page and size
 * pass through unchanged.
 */
import { expect, it } from 'vitest'
import type { PageQuery } from '@/api/types'
import { boughtQuery, soldQuery } from './query'

const side = { seller_org_id: 5001, price_type: '两票' } as const
const own = [{ field: 'buyer_org_id', value: 2003 }]
const page = { page: 2, size: 10 }

it.each<[string, PageQuery, string[]]>([
  ['all that was bought', boughtQuery({ ...page, tab: '全部', text: '' }, own), ['buyer_org_id=2003']],
  ['what was bought of one seller, in one state', boughtQuery({ ...page, tab: '待确认', text: '朔澜' }, own), ['buyer_org_id=2003', 'org_name%朔澜', 'buyer_confirm_status=待确认']],
  ['what was sold to one buyer', soldQuery({ ...page, tab: '待结算', text: '禾嶂' }, side), ['org_id=5001', 'confirm_status=待结算', 'price_type=两票', 'org_name%禾嶂']],
])('asks for %s', (_, { param, ...rest }, expected) => {
  // Writes each filter as one short text. An entry without an operation is shown with "=".
  expect(param!.map(({ field, operation = '=', value }) => `${field}${operation}${value}`)).toEqual(expected)
  // A partial match, because the rest of the query also holds the sort order.
  expect(rest).toMatchObject(page)
})
