import { beforeEach, describe, expect, it, vi } from 'vitest'
import { dateDiff, formatDateByPattern, formatDateTime, formatMessageTime, formatRelativeTime, formatTimeByMode, getCountdown, isToday, isValidDate, monthAfterDays, parseDateValue } from './time'

const now = new Date(2024, 4, 6, 13, 5, 9)
const dayLong = 86_400_000

beforeEach(() => {
  vi.useFakeTimers({ now })
  return () => vi.useRealTimers()
})

describe('reading dates', () => {
  it.each([
    [1714971909, '2024-05-06 05:05:09'],
    [1714971909000, '2024-05-06 05:05:09'],
    ['1714971909000', '2024-05-06 05:05:09'],
  ])('%s is a moment', (value, text) => expect(formatDateByPattern(value, undefined, { useLocalTime: false })).toBe(text))

  it.each([
    ['13/05/2024', '2024-05-13 00:00:00'],
    ['05/06/2024', '2024-05-06 00:00:00'],
    ['2024年5月6日', '2024-05-06 00:00:00'],
    ['2024年5月6日（周一）08:09:10', '2024-05-06 08:09:10'],
    [' 2024-05-06 ', '2024-05-06 00:00:00'],
    ['2024-05', '2024-05-01 00:00:00'],
    ['2024-05-06 08:03:09', '2024-05-06 08:03:09'],
    ['2024-05-06 08:03:09.0', '2024-05-06 08:03:09'],
    ['2024-05-06T08:03:09', '2024-05-06 08:03:09'],
    ['2024/5/6 8:03', '2024-05-06 08:03:00'],
    ['昨天', ''],
    ['  ', ''],
    [0, ''],
    [null, ''],
    [Number.NaN, ''],
    [new Date('none'), ''],
    [{}, ''],
  ])('%s', (value, text) => {
    expect(formatDateByPattern(value)).toBe(text)
    expect(isValidDate(value)).toBe(text !== '')
  })
})

describe('writing dates', () => {
  it.each([
    [new Date(2024, 4, 6, 13, 5), 'YYYY-MM-DD hh:mm A', '2024-05-06 01:05 PM'],
    [new Date(2024, 4, 6, 0, 30), 'YY/M/D h:m a', '24/5/6 12:30 am'],
    [new Date(2024, 4, 6, 1, 2, 3, 4), 'H:mm:ss.sss', '1:02:03.004'],
    [now, 'Day', '6pmy'],
  ])('%s as %s', (date, pattern, text) => expect(formatDateByPattern(date, pattern)).toBe(text))

  it.each([
    ['2024-01-05 08:03:09', undefined, '2024-01-05 08:03:09 星期五'],
    ['2024-01-05 08:03:09', '{yyyy}年{m}月{d}日 {h}:{i}', '2024年01月05日 08:03'],
    [String(now.getTime()), '{h}:{i}:{s}', '13:05:09'],
    [0, '{y}', null],
    ['?', '{y}', null],
  ])('%s with the pattern %s', (value, pattern, text) => expect(formatDateTime(value, pattern)).toBe(text))

  it.each([
    ['', 2, '暂无'],
    [0, 0, '暂无'],
    ['?', 0, '暂无'],
    [now, 0, '2024-05-06 13:05:09'],
    [5_400_000, 1, '1小时30分'],
    [dayLong + 3_661_000, 2, '25:01:01'],
    [now, 3, '2024年5月6日'],
    [now, 4, '2024年5月6日 13:05:09'],
    [now, 5, '05-06'],
    [now, 9, ''],
  ])('%s in mode %i', (value, mode, text) => expect(formatTimeByMode(value, mode)).toBe(text))

  it.each([
    [-5, '刚刚', ''],
    [59, '刚刚', '刚刚'],
    [61, '1分钟前', '1分钟前'],
    [2 * 3600, '2小时前', '2小时前'],
    [29 * 86_400, '29天前', '4周前'],
    [30 * 86_400, '1个月前', '1月前'],
    [362 * 86_400, '1年前', '12月前'],
    [800 * 86_400, '2年前', '26月前'],
  ])('%i seconds ago', (seconds, age, relative) => {
    const time = now.getTime() - seconds * 1000
    expect(formatDateByPattern(time, 'relative')).toBe(age)
    expect(formatRelativeTime(time)).toBe(relative)
  })

  it.each([
    ['2024-05-06 08:05:00', '08:05'],
    ['2024-05-05 23:59:59', '昨天'],
    ['2024-05-04 23:59:59', '05-04'],
    ['刚刚', '刚刚'],
    ['', ''],
  ])('%s beside a message', (text, shown) => expect(formatMessageTime(text)).toBe(shown))
})

describe('calculating', () => {
  it('tells today from yesterday, and months to come', () => {
    expect([isToday('2024-05-06 00:00:00'), isToday('2024-05-05 23:59:59'), isToday('')]).toEqual([true, false, false])
    expect([monthAfterDays(0), monthAfterDays(26), monthAfterDays(-130)]).toEqual(['2024-05', '2024-06', '2023-12'])
  })

  it('rounds differences down', () => {
    expect(dateDiff(now.getTime() - 1, now)).toBe(-1)
    expect(dateDiff(now.getTime() + 2.5 * dayLong, now, 'fortnight')).toBe(2)
    expect(dateDiff(now.getTime() + 2.5 * dayLong, now, 'hour')).toBe(60)
    expect(dateDiff('', now)).toBe(0)
  })

  it('counts down to a deadline, or for some hours without one', () => {
    const left = getCountdown(now.getTime() + dayLong + (2 * 3600 + 3 * 60 + 4) * 1000, now)
    expect(left).toMatchObject({ days: 1, hours: 2, minutes: 3, seconds: 4, isExpired: false })
    expect(left.formatted).toEqual({ time: '26:03:04', full: '1天02:03:04', description: '1天2小时3分钟4秒' })
    expect(getCountdown('?', now).formatted.time).toBe('24:00:00')
    expect(getCountdown('?', now, 2).formatted.time).toBe('02:00:00')
    const expired = { totalMilliseconds: 0, isExpired: true, formatted: { time: '00:00:00', full: '0天00:00:00', description: '已过期' } }
    expect(getCountdown(parseDateValue(now.getTime() - 1), now)).toMatchObject(expired)
    expect(getCountdown(now, '?')).toMatchObject(expired)
  })
})
