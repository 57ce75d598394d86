import type { Point } from '@/platform'
import { locate, locationAccess } from '@/platform'
import { defaultMapPoint } from '@/settings'

let lastPoint: Point | undefined
let running: Promise<void> | undefined

/** Where a map opens before the phone has found itself: where the user was when the app came to the front. */
export const lastKnownPoint = (): Point => lastPoint ?? defaultMapPoint

/** Notes the user's place, in memory alone, one run at a time. It never asks for the permission by itself. */
export function trackUserLocation({ force = false } = {}): Promise<void> {
  if (lastPoint && !force)
    return Promise.resolve()
  running ??= (async () => {
    if (await locationAccess() === 'authorized')
      lastPoint = await locate()
  })()
    .catch(error => console.warn('trackUserLocation error:', error))
    .finally(() => running = undefined)
  return running
}
