import { computed, watch } from 'vue'
import { isSample } from '@/settings'
import { quitApp, readDevice } from './device'
import { layers, layersTakeBackPress } from './layers'
import { nextPicture } from './frame'
import { isReload } from './launch'
import { goBack, openPage } from './pages'
import { movedByFinger, pagesMove, stack, topPage } from './stack'
import { signedInUser } from './storage'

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

/**
 * The history holds an entry for each page and sheet, and a few to spare, known by their numbers: every back press is a step to
 * the one below. Each is added before what it stands for is seen, since a phone shows the picture that it took then while the user
 * swipes. Safari's own way back jumps over those that weren't added by a tap, and would leave the app.
 */
let spare: number = history.state?.spare ?? 0
let newest = spare
let ownLength = history.length

function addSpare(): void {
  newest = ++spare
  history.pushState({ spare }, '', topAddress())
  ownLength = history.length
}

const spares = computed(() => stack.value.reduce((count, page) => count + 1 + page.backPressed.length, 2 + layers.length))

function keepSpares(): void {
  while (spare < spares.value)
    addSpare()
}

/** The way that the app itself goes just now. A back press may come in between. */
let ownStep: { to: number; by: number } | undefined
/** The entry below which frames have left theirs. */
let lowest = 0

/** What was closed otherwise than by the browser's way back leaves its entry: a swipe would show a picture of the page that stays. */
function dropSpares(): void {
  if (spare > spares.value && spares.value >= lowest && history.length <= ownLength && !pagesMove.value) {
    ownStep = { to: spares.value, by: spares.value - spare }
    history.go(ownStep.by)
  }
}

/** What stood at an entry, for a way forward. */
const shown = new Map<number, { address: string; user: string }>()

function goForward(): void {
  const page = shown.get(spare)
  if (page && page.address !== topPage.value?.address && page.user === signedInUser())
    void openPage(page.address)
}

/** Links followed in a web frame lie above the spare entry; once the frame is closed or covered they would swallow back presses. */
export function coverFrameEntries(): void {
  if (history.length > ownLength || spare < newest) {
    addSpare()
    lowest = spare
  }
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
    const { spare: reached } = history.state
    const step = reached - spare
    const isOwn = ownStep !== undefined && (reached === ownStep.to || step === ownStep.by)
    if (isOwn || (ownStep && reached < ownStep.to))
      ownStep = undefined
    spare = reached
    if (!spare)
      addSpare()
    if (isOwn)
      return followPage()
    // An iPhone that doesn't tell yet has hardly another way back than the finger.
    movedByFinger.value = event.hasUAVisualTransition ?? readDevice().os === 'ios'
    if (step < 0)
      pressBack()
    else
      goForward()
    followPage()
  })
  for (const event of ['click', 'keydown']) {
    addEventListener(event, () => {
      movedByFinger.value = false
      keepSpares()
    }, true)
  }
  watch(topPage, followPage, { immediate: true })
  let closing: ReturnType<typeof setTimeout>
  watch(spares, (now, before) => {
    clearTimeout(closing)
    if (now < before)
      closing = setTimeout(dropSpares, 500)
    else if (navigator.userActivation?.hasBeenActive !== false)
      keepSpares()
  }, { flush: 'sync' })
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
  if (!address)
    return
  history.replaceState(history.state, '', address)
  shown.set(spare, { address: topPage.value!.address, user: signedInUser() })
}
