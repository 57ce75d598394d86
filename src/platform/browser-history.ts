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

/**
 * The history holds spare entries, known by their numbers: every back press is a step to the one below. Safari's own way back
 * jumps over those that weren't added by a tap, and would leave the app.
 */
let spare: number = history.state?.spare ?? 0
let newest = spare
let ownLength = history.length

function addSpare(): void {
  newest = ++spare
  history.pushState({ spare }, '', topAddress())
  ownLength = history.length
}

/** Within a tap: enough for the way back from where it leads, and for what opens over the pages by itself. */
function keepSpares(): void {
  if (spare < newest)
    addSpare()
  while (spare < stack.value.length + 2)
    addSpare()
}

/** Links followed in a web frame lie above the spare entry; once the frame is closed or covered they would swallow back presses. */
export function coverFrameEntries(): void {
  if (history.length > ownLength || spare < newest)
    addSpare()
}

export function followBrowserHistory(): void {
  if (!isReload) {
    history.replaceState({ spare: 0 }, '')
    addSpare()
  }
  addEventListener('popstate', () => {
    // An address that somebody typed, or a link into the running app
    if (!history.state)
      return location.reload()
    const { spare: reached } = history.state
    const isBack = reached < spare
    spare = reached
    if (!spare)
      addSpare()
    followPage()
    if (isBack)
      pressBack()
  })
  for (const event of ['click', 'keydown'])
    addEventListener(event, keepSpares, true)
  watch(topPage, followPage)
}

/** Browsers take their time for it, and the user waits for the page. */
const followPage = () => void nextPicture().then(showAddress)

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
