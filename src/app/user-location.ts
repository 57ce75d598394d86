import type { Point } from '@/platform'
import { locate, locationAccess } from '@/platform'
import { defaultMapPoint } from '@/settings'

let lastPoint: Point | undefined
let running: Promise<void> | undefined

/** The user's last known position, or else a default. Maps start there if they have no other place to show. */
export const lastKnownPoint = (): Point => lastPoint ?? defaultMapPoint

/**
 * Updates the user's position, which is kept only in memory. Without `force`, a known position isn't updated. Simultaneous calls
 * share one update. Never asks for the permission to locate the user.
 */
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
