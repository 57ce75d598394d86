import { formatDateByPattern } from '@/utils/time'

/** The morning or afternoon in which users may be told about new prices: "2024-05-06_morning". Undefined at other times. */
export function promptTimeSlot(now: Date): string | undefined {
  const time = formatDateByPattern(now, 'HH:mm:ss')
  const slot = time >= '09:00:00' && time < '12:00:00'
    ? 'morning'
    : time >= '14:00:00' && time <= '17:30:00' ? 'afternoon' : undefined
  return slot && `${formatDateByPattern(now, 'YYYY-MM-DD')}_${slot}`
}
