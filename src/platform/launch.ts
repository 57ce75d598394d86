import { isSample } from '@/settings'

const broughtAddress = location.hash.slice(1)

/** The entries that the app adds to the browser's history are numbered. */
export const isReload = history.state?.spare > 0

/** The page that a link from outside asks for. A reload starts the app anew; in development it opens the same page again. */
export const launchAddress = isReload && !isSample ? '' : broughtAddress
