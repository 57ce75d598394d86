import { formatDateByPattern } from '@/utils/time'

/** The half of the day in which the user may be told of new prices, such as "2024-05-06_morning"; nothing outside of both. */
export function promptTimeSlot(now: Date): string | undefined {
  const time = formatDateByPattern(now, 'HH:mm:ss')
  const slot = time >= '09:00:00' && time < '12:00:00'
    ? 'morning'
    : time >= '14:00:00' && time <= '17:30:00' ? 'afternoon' : undefined
  return slot && `${formatDateByPattern(now, 'YYYY-MM-DD')}_${slot}`
}
