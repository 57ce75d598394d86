import type { Point } from '@/platform'
import { locate, locationAccess } from '@/platform'

let lastPoint: Point | undefined
let running: Promise<void> | undefined

/** Where the user was when the app last came to the front; kept in memory alone. */
export const lastKnownPoint = () => lastPoint

/** Notes the user's place, one run at a time. It never asks for the permission by itself. */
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
