import { computed, watch } from 'vue'
import { isSample } from '@/settings'
import { isLeaving, quitApp, readDevice } from './device'
import { layers, layersInterceptBackPress } from './layers'
import { nextPaint } from './frame'
import { isReload } from './launch'
import { goBack, openPage } from './pages'
import { movedByFinger, pendingNavigations, stack, topPage } from './stack'
import { signedInUser } from './storage'

/**
 * Handles the phone's back key or gesture, the browser's back button, and the arrow of the shell's title bar. `leave` runs when
 * there is no page to go back to, and on a page with the setting `quits`.
 */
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
 * The browser's history has numbered entries for the open pages and sheets, and a few more, so that a back press moves to the
 * entry below and reaches the app as a `popstate` event. An entry is best added while the previous page is still visible: the
 * phone takes a screenshot when an entry is added, and shows it while the user swipes back. It is also best added during a tap,
 * because Safari's back button skips other entries.
 *
 * This is the number of the current entry.
 */
let current: number = history.state?.spare ?? 0
/** The position of each entry in the whole history: links followed in a web frame add other entries in between. */
const positions = Array.from({ length: current + 1 }, (_, entry) => history.length - current + entry)

function addEntry(): void {
  history.pushState({ spare: ++current }, '', topAddress())
  shown.delete(current)
  positions.length = current // the browser has dropped the entries above
  positions.push(Math.max(history.length, positions.at(-1)! + 1)) // `history.length` stops growing at 50 or 100 entries
}

/** The number of entries that the open pages and sheets need. */
const neededEntries = computed(() => stack.value.reduce((count, page) => count + 1 + page.backPressed.length, 2 + layers.length))

/** The entry to which the app itself is moving. A back press may arrive in between. */
let ownTarget: number | undefined

function addMissingEntries(): void {
  if (ownTarget !== undefined || isLeaving.value)
    return
  while (current < neededEntries.value)
    addEntry()
}

/** The position of an entry, or of the last one that a web frame has added above it. */
const lastPosition = (entry: number) => entry + 1 < positions.length ? positions[entry + 1]! - 1 : positions[entry]!

/**
 * Moves the browser to the entry that belongs to what is on top. The browser is at another entry after something was closed by a
 * tap, or stayed open after a back press. If it stayed there, a swipe would show the wrong screenshot, and the entries would run
 * out.
 */
function syncHistory(): void {
  if (pendingNavigations.value || ownTarget !== undefined)
    return syncHistorySoon() // `history.go` takes a while, and a second step would start where the first one ends
  const to = Math.min(neededEntries.value, positions.length - 1)
  const hasNewLinks = history.length > positions.at(-1)!
  if (to === current || hasNewLinks || isLeaving.value)
    return
  ownTarget = to
  history.go(lastPosition(to) - lastPosition(current))
}

let syncTimer: ReturnType<typeof setTimeout>

/** Waits a moment, so that whatever opens right after a sheet has closed can take over its entry. */
function syncHistorySoon(): void {
  clearTimeout(syncTimer)
  syncTimer = setTimeout(syncHistory, 500)
}

/**
 * Called when a web frame is removed. Links followed in it leave entries that would swallow back presses. Adding an entry
 * above them shows how many they are, so that `syncHistory` can skip them.
 */
export function leaveFrameEntries(): void {
  addEntry()
  syncHistorySoon()
}

/** The page shown at each entry, for the browser's forward button. */
const shown = new Map<number, { address: string; user: string }>()

/** Opens the page that was shown at the next entry above, if the user is the same. Entries of the page on top are skipped. */
function goForward(): void {
  const above = positions.map((_, entry) => shown.get(entry)).slice(current)
  const page = above.find(page => page && page.address !== topPage.value?.address)
  if (page?.user === signedInUser())
    void openPage(page.address)
}

export function followBrowserHistory(): void {
  if (!isReload) {
    history.replaceState({ spare: 0 }, '')
    addEntry()
  }
  addEventListener('popstate', (event) => {
    // The user has typed an address, or followed a link into the running app.
    if (!history.state)
      return location.reload()
    const step = history.state.spare - (ownTarget ?? current)
    current = history.state.spare
    if (ownTarget !== undefined && step > 0)
      return // a back press came first: the app's own step follows, and will end one entry lower
    ownTarget = undefined
    if (!current)
      addEntry()
    if (step) {
      // Older browsers don't tell whether the user has swiped. On iPhones the app assumes it.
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
      addMissingEntries()
    }, true)
  }
  watch(topPage, followPage, { immediate: true })
  watch(neededEntries, () => {
    if (navigator.userActivation?.hasBeenActive !== false)
      addMissingEntries()
    syncHistorySoon()
  })
}

/** Waits until the page is painted: changing the address is slow. */
const followPage = () => void nextPaint().then(showAddress)

/**
 * The address bar shows only the route, because queries may contain personal data. In development it shows the query as well, so
 * that a reload opens the same page.
 */
function topAddress(): string | undefined {
  const page = topPage.value
  return page && `#/${isSample ? page.address.replace(/^\//, '') : page.route}`
}

function showAddress(): void {
  const address = topAddress()
  if (!address || isLeaving.value)
    return
  history.replaceState(history.state, '', address)
  shown.set(current, { address: topPage.value!.address, user: signedInUser() })
}
