import { computed, watch } from 'vue'
import { isSample } from '@/settings'
import { isLeaving, quitApp, readDevice } from './device'
import { layers, layersInterceptBackPress } from './layers'
import { nextPaint } from './frame'
import { isReload } from './launch'
import { goBack, openPage } from './pages'
import { movedByFinger, pendingNavigations, stack, topPage } from './stack'
import { signedInUser } from './storage'

/** The phone's back key or gesture, the browser's back, the arrow of the title bar. With nothing below, `leave` runs. */
export function pressBack(leave = quitApp): void {
  if (layersInterceptBackPress() || pendingNavigations.value)
    return syncHistory()
  const page = topPage.value
  for (const handler of [...page?.backPressed ?? []].reverse()) {
    if (handler.run())
      return syncHistory()
  }
  if (page?.settings.tab !== undefined || page?.settings.quits || stack.value.length < 2)
    leave()
  else
    void goBack()
}

/**
 * The history holds an entry for each page and sheet, and a few to spare, known by their numbers: every back press is a step to
 * the one below. Each is added before what it stands for is seen, since a phone shows the picture that it took then while the user
 * swipes. Safari's own way back jumps over those that weren't added by a tap, and would leave the app.
 */
let spare: number = history.state?.spare ?? 0
/** Where each of them lies among all: links followed in a web frame leave others in between. */
const places = Array.from({ length: spare + 1 }, (_, entry) => history.length - spare + entry)

function addSpare(): void {
  history.pushState({ spare: ++spare }, '', topAddress())
  shown.delete(spare)
  places.length = spare // what lay above is gone
  places.push(Math.max(history.length, places.at(-1)! + 1)) // browsers hold 50 or 100, and count no further
}

const spares = computed(() => stack.value.reduce((count, page) => count + 1 + page.backPressed.length, 2 + layers.length))

/** The entry to which the app itself goes just now. A back press may come in between. */
let ownWay: number | undefined

function keepSpares(): void {
  if (ownWay !== undefined || isLeaving.value)
    return
  while (spare < spares.value)
    addSpare()
}

/** Of an entry and those that a web frame has left above it. */
const uppermost = (entry: number) => entry + 1 < places.length ? places[entry + 1]! - 1 : places[entry]!

/**
 * Leads the browser to the entry of what is on top. It is elsewhere when something was closed by a tap, or stayed in spite of a
 * back press: a swipe would then show the wrong picture, and the entries would run out.
 */
function syncHistory(): void {
  if (pendingNavigations.value || ownWay !== undefined)
    return syncHistorySoon() // a second step would start where the first one ends
  const to = Math.min(spares.value, places.length - 1)
  const hasNewLinks = history.length > places.at(-1)!
  if (to === spare || hasNewLinks || isLeaving.value)
    return
  ownWay = to
  history.go(uppermost(to) - uppermost(spare))
}

let rest: ReturnType<typeof setTimeout>

/** What opens right after a sheet has closed takes over its entry. */
function syncHistorySoon(): void {
  clearTimeout(rest)
  rest = setTimeout(syncHistory, 500)
}

/** Links followed in a web frame would swallow back presses once it is gone. A new entry above them shows how many they are. */
export function leaveFrameEntries(): void {
  addSpare()
  syncHistorySoon()
}

/** What stood at an entry, for a way forward. */
const shown = new Map<number, { address: string; user: string }>()

/** To what was closed last. Where it had several entries, the lower ones show the page on top by now. */
function goForward(): void {
  const above = places.map((_, entry) => shown.get(entry)).slice(spare)
  const page = above.find(page => page && page.address !== topPage.value?.address)
  if (page?.user === signedInUser())
    void openPage(page.address)
}

export function followBrowserHistory(): void {
  if (!isReload) {
    history.replaceState({ spare: 0 }, '')
    addSpare()
  }
  addEventListener('popstate', (event) => {
    // An address that somebody typed, or a link into the running app
    if (!history.state)
      return location.reload()
    const step = history.state.spare - (ownWay ?? spare)
    spare = history.state.spare
    if (ownWay !== undefined && step > 0)
      return // a back press came first: the own way will end one lower
    ownWay = undefined
    if (!spare)
      addSpare()
    if (step) {
      // An iPhone that doesn't tell yet has hardly another way back than the finger.
      movedByFinger.value = event.hasUAVisualTransition ?? readDevice().os === 'ios'
      if (step < 0)
        pressBack()
      else
        goForward()
    }
    followPage()
  })
  for (const event of ['click', 'keydown']) {
    addEventListener(event, () => {
      movedByFinger.value = false
      keepSpares()
    }, true)
  }
  watch(topPage, followPage, { immediate: true })
  watch(spares, () => {
    if (navigator.userActivation?.hasBeenActive !== false)
      keepSpares()
    syncHistorySoon()
  })
}

/** Browsers take their time for it, and the user waits for the page. */
const followPage = () => void nextPaint().then(showAddress)

/** The address shows the route alone: queries may hold personal data. In development it keeps them for the next reload. */
function topAddress(): string | undefined {
  const page = topPage.value
  return page && `#/${isSample ? page.address.replace(/^\//, '') : page.route}`
}

function showAddress(): void {
  const address = topAddress()
  if (!address || isLeaving.value)
    return
  history.replaceState(history.state, '', address)
  shown.set(spare, { address: topPage.value!.address, user: signedInUser() })
}
