import { shallowReactive } from 'vue'
import { whenNetworkChanges } from '../device'
import type { PageInstance } from '../page-context'
import { currentPage } from '../page-context'
import { topPage } from '../stack'

const missing = new WeakMap<PageInstance, Set<string>>()

/** Tries to load the pictures in the background, so that a placeholder whose picture fails again doesn't flicker or change its size. */
const tryAgain = (addresses: Set<string>) =>
  addresses.forEach(address => Object.assign(new Image(), { onload: () => addresses.delete(address), src: address }))

/**
 * The addresses of the page's pictures that failed to load, so that components can show a placeholder instead. They are tried
 * again when the page is shown again and, for the page on top, when the network is back.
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
