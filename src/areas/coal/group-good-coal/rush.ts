import type { PlatformActivityGoods } from '@/api/records/goods'
import { inActivityWindow, isSoldOut, readMoment, remainingTrucks, soldTrucks } from '@/utils/buying'
import { formatDateByPattern, getCountdown } from '@/utils/time'

type Offer = PlatformActivityGoods

/** How much of an offer is sold, in percent. An offer without any trucks counts as sold out. */
export const progressOf = (offer: Offer): number =>
  isSoldOut(offer) ? 100 : Math.max(0, soldTrucks(offer) / (soldTrucks(offer) + remainingTrucks(offer)) * 100)

export type RushState = '已抢光' | '已结束' | '立即抢购' | '预售'

export function rushState(offer: Offer, now: number): RushState {
  if (isSoldOut(offer))
    return '已抢光'
  if (inActivityWindow(offer, now))
    return '立即抢购'
  return now < readMoment(offer.open_time) ? '预售' : '已结束'
}

/** "26:03:04", or "3天04:05:06" from three days on. */
export function formatRushCountdown({ end_time }: Offer, now: number): string {
  if (!end_time)
    return ''
  const { days, formatted } = getCountdown(end_time, now)
  return days >= 3 ? formatted.full : formatted.time
}

export const formatRushStart = ({ open_time }: Offer): string => `${formatDateByPattern(open_time, 'YYYY.MM.DD HH:mm:ss')} 开始`
