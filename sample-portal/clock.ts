import { now } from './records'

/** Many records write their times as "2026-12-31 08:00:00" or "2026-12-31", in local time. */
const twoDigits = (value: number) => String(value).padStart(2, '0')

export const dayOf = (time: Date) =>
  `${time.getFullYear()}-${twoDigits(time.getMonth() + 1)}-${twoDigits(time.getDate())}`

export const timeOf = (time: Date) =>
  `${dayOf(time)} ${[time.getHours(), time.getMinutes(), time.getSeconds()].map(twoDigits).join(':')}`

/** The date `fromToday` days from today: `day(-1)` is yesterday. */
export function day(fromToday = 0): string {
  const time = now()
  time.setDate(time.getDate() + fromToday)
  return dayOf(time)
}

/** The time `minutesFromNow` minutes from now: `moment(-90)` is an hour and a half ago. */
export const moment = (minutesFromNow = 0) => timeOf(new Date(now().getTime() + minutesFromNow * 60_000))
