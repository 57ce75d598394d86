/** All times are in the phone's own time zone, unless `useLocalTime` is false. */

const second = 1000
const minute = 60 * second
const hour = 60 * minute
const day = 24 * hour
/** Rounded lengths, which are exact enough for ages and differences. */
const month = 30 * day
const year = 365 * day

// ---- Reading

/**
 * Parses a date; undefined if the value isn't one. Numbers of ten digits are seconds.
 * "2024-05-06" is midnight in local time, not in UTC as `new Date` reads it.
 */
export function parseDateValue(value: unknown): Date | undefined {
  const date = typeof value === 'string' ? readText(value.trim()) : readMoment(value)
  return date && !Number.isNaN(date.getTime()) ? date : undefined
}

function readMoment(value: unknown): Date | undefined {
  if (typeof value === 'number' && value)
    return new Date(String(value).length === 10 ? value * second : value)
  return value instanceof Date ? value : undefined
}

function readText(text: string): Date | undefined {
  if (/^(?:\d{10}|\d{13})$/.test(text))
    return readMoment(Number(text))
  const chinese = /^(\d{4})年(\d{1,2})月(\d{1,2})日/.exec(text)
  if (chinese) {
    const time = /\d{2}:\d{2}:\d{2}/.exec(text)?.[0] ?? ''
    return new Date(`${chinese.slice(1).join('/')} ${time}`)
  }
  const slashed = /^(\d{2})\/(\d{2})\/(\d{4})$/.exec(text)
  if (slashed) {
    const [one, two, ofYear] = slashed.slice(1)
    return new Date(Number(one) > 12 ? `${ofYear}/${two}/${one}` : `${ofYear}/${one}/${two}`)
  }
  return text ? parseDashedDate(text) : undefined
}

/** Doesn't check the result: an unreadable text gives an invalid date. */
export function parseDashedDate(text: string): Date {
  return new Date(text.replace(/^[\d-]+(?=\s|$)/, date => date.replaceAll('-', '/')))
}

/**
 * Reads the fields in the mask from a text such as "2024-05-07 07:08:09", and returns milliseconds. The positions of the fields
 * are fixed, so "yyyy-MM" reads the month of a whole date. A value that is too large carries over to the next larger unit.
 */
export function parseDateTimeMask(text: string, mask = 'yyyy-MM-dd HH:mm:ss'): number {
  const [date = '', time = ''] = String(text).split(' ')
  const parts = [...date.split('-').slice(0, 3), ...Array.from<string>({ length: 3 }).fill('')].slice(0, 3).concat(time.split(':'))
  const [year, month, day, hours, minutes, seconds] = ['yyyy', 'MM', 'dd', 'HH', 'mm', 'ss'].map((token, index) =>
    mask.includes(token) ? Number.parseInt(parts[index] ?? '', 10) || 0 : undefined)
  const moment = new Date(year ?? 0, (month ?? 1) - 1, day ?? 1, hours ?? 0, minutes ?? 0, seconds ?? 0).getTime()
  if (Number.isNaN(moment))
    throw new Error(`无法解析时间字符串 "${text}"，请检查格式是否为 "${mask}"`)
  return moment
}

export const isValidDate = (value: unknown): boolean => parseDateValue(value) !== undefined

// ---- Writing

export const padNumber = (value: unknown, length = 2): string => String(value).padStart(length, '0')

const tokens = /YYYY|sss|YY|MM|DD|HH|hh|mm|ss|[MDHhmsAa]/g

/** Every letter that is a token is replaced, also inside words. The pattern "relative" gives an age, such as "3天前". */
export function formatDateByPattern(value: unknown, pattern = 'YYYY-MM-DD HH:mm:ss', { useLocalTime = true } = {}): string {
  const date = parseDateValue(value)
  if (!date)
    return ''
  if (pattern === 'relative')
    return describeAge(date)
  const read = (part: 'FullYear' | 'Month' | 'Date' | 'Hours' | 'Minutes' | 'Seconds' | 'Milliseconds') =>
    date[`get${useLocalTime ? '' : 'UTC'}${part}`]()
  const hours = read('Hours')
  const fields: Record<string, number> = {
    M: read('Month') + 1,
    D: read('Date'),
    H: hours,
    h: hours % 12 || 12,
    m: read('Minutes'),
    s: read('Seconds'),
  }
  const texts: Record<string, string> = {
    YYYY: String(read('FullYear')),
    YY: String(read('FullYear')).slice(-2),
    sss: padNumber(read('Milliseconds'), 3),
    A: hours < 12 ? 'AM' : 'PM',
    a: hours < 12 ? 'am' : 'pm',
  }
  return pattern.replace(tokens, token => texts[token] ?? padNumber(fields[token[0]!], token.length))
}

export const formatNow = (pattern?: string, options?: { useLocalTime?: boolean }): string => formatDateByPattern(new Date(), pattern, options)

const weekdays = ['星期日', '星期一', '星期二', '星期三', '星期四', '星期五', '星期六']
const bracedTokens: Record<string, string> = { y: 'YYYY', m: 'MM', d: 'DD', h: 'HH', i: 'mm', s: 'ss' }

/** With tokens in braces: {y} {m} {d} {h} {i} {s}, and {a} for the weekday. Null where there is no date. */
export function formatDateTime(value: unknown, pattern = '{y}-{m}-{d} {h}:{i}:{s} {a}'): string | null {
  const date = parseDateValue(typeof value === 'string' && /^\d+$/.test(value) ? Number(value) : value)
  if (!date)
    return null
  return pattern.replace(/\{([ymdhisa])\1*\}/g, (_, letter: string) =>
    letter === 'a' ? weekdays[date.getDay()]! : formatDateByPattern(date, bracedTokens[letter]))
}

const timePatterns: Record<number, string> = {
  0: 'YYYY-MM-DD HH:mm:ss',
  3: 'YYYY年M月D日',
  4: 'YYYY年M月D日 HH:mm:ss',
  5: 'MM-DD',
}

/** Modes 0, 3, 4 and 5 take a time, 1 ("1小时30分") and 2 ("25:01:01") a duration in milliseconds. */
export function formatTimeByMode(value: unknown, mode = 0): string {
  const none = '暂无'
  if (!value)
    return none
  if (mode === 1 || mode === 2) {
    const duration = Number(value)
    if (Number.isNaN(duration))
      return none
    return mode === 2 ? formatClock(duration) : `${Math.floor(duration / hour)}小时${Math.floor(duration % hour / minute)}分`
  }
  const pattern = timePatterns[mode]
  return pattern ? formatDateByPattern(value, pattern) || none : ''
}

/** "25:01:01": the hours go on counting past a day. */
const formatClock = (duration: number): string =>
  [duration / hour, duration % hour / minute, duration % minute / second].map(part => padNumber(Math.floor(part))).join(':')

/** The largest unit that has passed, as in "3天前". */
function largestUnit(age: number, units: readonly (readonly [length: number, text: string])[]): string {
  const unit = units.find(([length]) => age >= length)
  return unit ? Math.floor(age / unit[0]) + unit[1] : '刚刚'
}

const smallUnits = [[day, '天前'], [hour, '小时前'], [minute, '分钟前']] as const

function describeAge(date: Date): string {
  const age = Date.now() - date.getTime()
  // Twelve months of 30 days count as a year, although a year has five days more.
  return largestUnit(age >= 12 * month ? Math.max(age, year) : age, [[year, '年前'], [month, '个月前'], ...smallUnits])
}

/** An age such as "3周前", counted in months at most, never in years. Empty for a time in the future. */
export function formatRelativeTime(time: unknown): string {
  const age = Date.now() - (parseDateValue(time)?.getTime() ?? Date.now())
  return age < 0 ? '' : largestUnit(age, [[month, '月前'], [7 * day, '周前'], ...smallUnits])
}

/** "08:05" for today, then "昨天", then "05-06". A text that is no date stays as it is. */
export function formatMessageTime(time?: string | number): string {
  const date = parseDateValue(time)
  if (!date)
    return String(time ?? '')
  if (isToday(date))
    return formatDateByPattern(date, 'HH:mm')
  const nextDay = new Date(date.getFullYear(), date.getMonth(), date.getDate() + 1)
  return isToday(nextDay) ? '昨天' : formatDateByPattern(date, 'MM-DD')
}

// ---- Calculating

export function isToday(value: unknown): boolean {
  const date = parseDateValue(value)
  return date?.toDateString() === new Date().toDateString()
}

export const currentYear = (): number => new Date().getFullYear()

/** The month of the day that is `days` days from now, as "YYYY-MM". */
export function monthAfterDays(days: number): string {
  const date = new Date()
  date.setDate(date.getDate() + days)
  return formatDateByPattern(date, 'YYYY-MM')
}

const units: Record<string, number> = { year, month, day, hour, minute, second, millisecond: 1 }

/** The whole units from `b` to `a`, rounded down; 0 when either is no date. */
export function dateDiff(a: unknown, b: unknown, unit = 'day'): number {
  const [end, start] = [parseDateValue(a), parseDateValue(b)]
  return end && start ? Math.floor((end.getTime() - start.getTime()) / (units[unit] ?? day)) : 0
}

export interface Countdown {
  days: number
  hours: number
  minutes: number
  seconds: number
  totalMilliseconds: number
  isExpired: boolean
  /** "26:03:04", "1天02:03:04" and "1天2小时3分钟4秒". */
  formatted: { time: string; full: string; description: string }
}

/** The time until the deadline. If that can't be parsed, it is `hoursWithout` hours from now. */
export function getCountdown(deadline: unknown, now: unknown = Date.now(), hoursWithout = 24): Countdown {
  const start = parseDateValue(now)
  const end = parseDateValue(deadline)?.getTime() ?? (start ? start.getTime() + hoursWithout * hour : 0)
  const left = start ? Math.max(0, end - start.getTime()) : 0
  const [days, hours, minutes, seconds] = [left / day, left % day / hour, left % hour / minute, left % minute / second].map(Math.floor) as [number, number, number, number]
  return {
    days,
    hours,
    minutes,
    seconds,
    totalMilliseconds: left,
    isExpired: !left,
    formatted: {
      time: formatClock(left),
      full: `${days}天${formatClock(left % day)}`,
      description: left ? `${days}天${hours}小时${minutes}分钟${seconds}秒` : '已过期',
    },
  }
}
