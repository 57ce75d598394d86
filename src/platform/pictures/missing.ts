import { shallowReactive } from 'vue'
import { whenNetworkChanges } from '../device'
import type { PageInstance } from '../page-context'
import { currentPage } from '../page-context'
import { topPage } from '../stack'

const missing = new WeakMap<PageInstance, Set<string>>()

/** Out of sight: a place that stays empty neither blinks nor moves what its reader looks at. */
const tryAgain = (addresses: Set<string>) =>
  addresses.forEach(address => Object.assign(new Image(), { onload: () => addresses.delete(address), src: address }))

/**
 * The addresses of the page's pictures that didn't come, for whatever stands in their places. They are tried again once the network
 * is back, and when the page is shown again.
 */
export function useMissingPictures(): Set<string> {
  const page = currentPage()
  let addresses = missing.get(page)
  if (!addresses) {
    const own = addresses = shallowReactive(new Set<string>())
    missing.set(page, own)
    page.shown.add({ run: () => tryAgain(own) })
  }
  return addresses
}

whenNetworkChanges(connected => connected && topPage.value && tryAgain(missing.get(topPage.value) ?? new Set()))
