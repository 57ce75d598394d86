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

/** Leaves a page, such as a submitted form: back to the page before it, or to the home page if there is none. */
export async function leaveOrGoHome({ leave }: Pick<Page<string>, 'leave'>, delay: number): Promise<void> {
  if (!await leave(delay))
    await restartAt(homePage)
}

/** Goes back, but never to the start-up page. Without a page to go back to, it opens the home page. */
export async function goBackSafely(home = homePage): Promise<void> {
  const below = pageStack().at(-2)
  if (below?.route.includes('open-screen-ad/open-screen-ad'))
    await restartAt(home)
  else if (!below || !await goBack())
    await openPage(homePage)
}
