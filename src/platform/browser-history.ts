import { watch } from 'vue'
import { isSample } from '@/settings'
import { quitApp } from './device'
import { layersTakeBackPress } from './layers'
import { nextPicture } from './frame'
import { goBack } from './pages'
import { pagesMove, stack, topPage } from './stack'

/** The phone's back key or gesture, the browser's back, the arrow of the system bar. With nothing below, `leave` runs. */
export function pressBack(leave = quitApp): void {
  if (layersTakeBackPress() || pagesMove.value)
    return
  const page = topPage.value
  for (const handler of [...page?.backPressed ?? []].reverse()) {
    if (handler.run())
      return
  }
  if (page?.settings.tab !== undefined || page?.settings.quits || stack.value.length < 2)
    leave()
  else
    void goBack()
}

const broughtAddress = location.hash.slice(1)
const isReload = history.state?.spare > 0

/** The page that a link from outside asks for. A reload starts the app anew; in development it opens the same page again. */
export const launchAddress = isReload && !isSample ? '' : broughtAddress

/** The history holds one spare entry, known by its number: every step back is one back press and puts a spare entry back. */
let spare: number = history.state?.spare ?? 0
let ownLength = history.length

function keepSpare(): void {
  history.pushState({ spare: ++spare }, '', topAddress())
  ownLength = history.length
}

/** Links followed in a web frame lie above the spare entry; once the frame is closed or covered they would swallow back presses. */
export function coverFrameEntries(): void {
  if (history.length > ownLength)
    keepSpare()
}

export function followBrowserHistory(): void {
  if (!isReload) {
    history.replaceState({ spare: 0 }, '')
    keepSpare()
  }
  addEventListener('popstate', () => {
    // An address that somebody typed, or a link into the running app
    if (!history.state)
      return location.reload()
    if (history.state.spare === spare)
      return
    keepSpare()
    pressBack()
  })
  // Browsers take their time for it, and the user waits for the page.
  watch(topPage, () => void nextPicture().then(showAddress))
}

/** The address shows the route alone: queries may hold personal data. In development it keeps them for the next reload. */
function topAddress(): string | undefined {
  const page = topPage.value
  return page && `#/${isSample ? page.address.replace(/^\//, '') : page.route}`
}

function showAddress(): void {
  const address = topAddress()
  if (address)
    history.replaceState(history.state, '', address)
}
