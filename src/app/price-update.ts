import { writeStored } from '@/platform'
import { formatNow } from '@/utils/time'

/** Stores the day of the latest prices. The day's prices are published by 8:30. */
export function markPriceUpdateDate(): void {
  if (formatNow('HH:mm') > '08:30')
    writeStored('newBaoJiao', formatNow('YYYY-MM-DD'))
}
