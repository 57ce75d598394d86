/*
 * Tests how chosen places become filters for road and rail routes, and how place texts and prices
 * are converted.
 */
import { expect, it } from 'vitest'
import { railFilters, readPlace, roadFilters, wholeYuan } from './queries'

const place = (...labels: string[]) => labels.map(label => ({ label, value: label }))
/**
 * Shortens each filter to one string, such as "end_station=玉门".
 */
const written = (filters: ReturnType<typeof roadFilters>) => filters.map(({ field, operation, value }) => `${field}${operation}${value}`)

it('filters road routes by start and end', () => {
  // Five fixed filters remain without any place, which is why the next check skips five.
  expect(roadFilters([], [])).toHaveLength(5)
  expect(written(roadFilters(place('新疆维吾尔自治区', '哈密市'), place('甘肃省', '全部'))).slice(5))
    .toEqual(['start_address=新疆维吾尔自治区-哈密市', 'end_address%甘肃省-'])
})

it('filters rail routes by bureau and station', () => {
  // 全部 adds no station filter, and the empty third level is ignored.
  expect(written(railFilters(place('乌鲁木齐局', '全部'), place('兰州局', '玉门', ''))))
    .toEqual(['start_railways_bureau=乌鲁木齐局', 'end_railways_bureau=兰州局', 'end_station=玉门'])
  expect(railFilters([], [])).toEqual([])
})

it('reads places with two levels, and rounds prices down to whole yuan', () => {
  expect(readPlace('兰州局-玉门').children[0]).toEqual({ label: '玉门', value: '玉门', children: [{}] })
  // A price of 0 is treated like a missing one.
  expect([356.8, 0, undefined].map(wholeYuan)).toEqual(['356', ' — ', ' — '])
})
