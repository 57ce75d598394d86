import type { Page } from '@/platform'
import { goBack, openPage, pageStack, readStored, replacePage, restartAt } from '@/platform'
import { addQuery } from './url'

const homePage = '/pages/index/index'

export const isLoggedIn = (): boolean => Boolean(readStored('token'))

/** Opens a page with a query; true once it is shown. */
export function navigateWithQuery(path: string, query: object = {}, mode: 'push' | 'replace' = 'push'): Promise<boolean> {
  const address = addQuery(path.trim(), query)
  return mode === 'replace' ? replacePage(address) : openPage(address)
}

export const redirectToPage = (url: string): Promise<boolean> => replacePage(url)

export async function goBackOrHome(): Promise<void> {
  if (!await goBack())
    await restartAt(homePage)
}

/** Ends a form that has done its work: back to its opener, or home when a link had opened it alone. */
export async function leaveOrGoHome({ leave }: Pick<Page<string>, 'leave'>, delay: number): Promise<void> {
  if (!await leave(delay))
    await restartAt(homePage)
}

/** Never leads back into the start-up page, nor into nothing. */
export async function goBackSafely(home = homePage): Promise<void> {
  const below = pageStack().at(-2)
  if (below?.route.includes('open-screen-ad/open-screen-ad'))
    await restartAt(home)
  else if (!below || !await goBack())
    await openPage(homePage)
}
