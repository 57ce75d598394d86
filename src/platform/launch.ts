import { isSample } from '@/settings'

const linkedAddress = location.hash.slice(1)

/** True after a reload: the app numbers the entries that it adds to the browser's history. */
export const isReload = history.state?.spare > 0

/** The page address in the link that opened the app. A reload starts on the first page; in development it opens the same page again. */
export const launchAddress = isReload && !isSample ? '' : linkedAddress
