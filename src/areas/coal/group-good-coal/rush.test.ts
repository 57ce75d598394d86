import { expect, it } from 'vitest'
import type { PlatformActivityGoods } from '@/api/records/goods'
import { remainingTrucks, soldTrucks } from '@/utils/buying'
import { formatRushCountdown, formatRushStart, progressOf, rushState } from './rush'

const end = new Date(2027, 0, 9, 8).getTime()
const offer = (part: Partial<PlatformActivityGoods> = {}): PlatformActivityGoods =>
  ({ id: 1, goods_id: 2, goods_name: '大块', goods_price: 700, open_time: '2027-01-02 08:00:00', end_time: '2027-01-09 08:00:00', activity_amount: 10, purchase_amount: 3, virtually_amount: 2, ...part })

const time = (days: number, hours = 0, minutes = 0, seconds = 0) => (((days * 24 + hours) * 60 + minutes) * 60 + seconds) * 1000

it.each([
  [time(3, 4, 5, 6), '3天04:05:06'],
  [time(2, 23, 59, 59), '71:59:59'],
  [time(0, 0, 9), '00:09:00'],
  [0, '00:00:00'],
  [-5000, '00:00:00'],
])('%i ms before the end of an offer, the countdown shows %s', (left, text) => {
  expect(formatRushCountdown(offer(), end - left)).toBe(text)
})

it('has a state for each moment, and is sold out when no trucks are left', () => {
  expect([time(8), time(7), 0, -1].map(left => rushState(offer(), end - left))).toEqual(['预售', '立即抢购', '立即抢购', '已结束'])
  expect(rushState(offer({ purchase_amount: 8 }), end)).toBe('已抢光')
  expect(formatRushStart(offer())).toBe('2027.01.02 08:00:00 开始')
})

it('shows its progress in percent, 100 at most', () => {
  expect([offer(), offer({ purchase_amount: 20 }), offer({ activity_amount: 0 })].map(progressOf)).toEqual([50, 100, 100])
})

it.each([
  [{ purchase_amount: '3', virtually_amount: '2', activity_amount: '10' }, [5, 5, '立即抢购']],
  [{ purchase_amount: '8', virtually_amount: '2' }, [10, 0, '已抢光']],
  [{ purchase_amount: 3, virtually_amount: undefined }, [3, 7, '立即抢购']],
  [{ activity_amount: undefined }, [5, 0, '已抢光']],
])('counts %o', (counts, told) => {
  const one = offer(counts as Partial<PlatformActivityGoods>)
  expect([soldTrucks(one), remainingTrucks(one), rushState(one, end)]).toEqual(told)
})
