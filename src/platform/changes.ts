import { notify } from './lifetime'
import type { PageInstance } from './page-context'
import { currentSession } from './storage'

let lastChange = 0

/**
 * To be called when something has been changed, or may have been: data loaded before that counts as outdated. `page` loads its
 * data again if it is on the screen. `changedHere` is false if the change was made on a page that the user has left since.
 */
export function invalidateData(page?: PageInstance, changedHere = true): void {
  lastChange = performance.now()
  if (page?.isShown)
    invalidatePage(page, changedHere)
}

/** Makes a page load its data again. Its listeners learn whether the login or the company has changed since the last time. */
export function invalidatePage(page: PageInstance, changedHere = false): void {
  const accountChanged = page.session !== currentSession()
  page.session = currentSession()
  notify(page.outdated, { accountChanged, changedHere })
}

/**
 * Whether data is up to date with all changes that `invalidateData` was called for. `begun` is when its loading began, as given
 * by `performance.now()`.
 */
export const isUpToDate = (begun: number): boolean => begun > lastChange
