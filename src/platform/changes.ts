import { notify } from './lifetime'
import type { PageInstance } from './page-context'
import { currentSession } from './storage'

let lastChange = 0

/**
 * Something was changed, or may have been: what was read before doesn't count any more. A page on the screen reads it again.
 * `isOwn`: it began there, not on a page that its user has left meanwhile.
 */
export function invalidateData(page?: PageInstance, isOwn = true): void {
  lastChange = performance.now()
  if (page?.isShown)
    invalidatePage(page, isOwn)
}

/** The page reads again what may no longer be true, and everything after a login, or for another company. */
export function invalidatePage(page: PageInstance, isOwn = false): void {
  const isOther = page.session !== currentSession()
  page.session = currentSession()
  notify(page.outdated, isOther, isOwn)
}

/** Whether all that was changed in this app was done when a reading began, at a time of `performance.now()`. */
export const isAfterChanges = (begun: number): boolean => begun > lastChange
