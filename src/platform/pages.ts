import type { Component } from 'vue'
import { nextTick, ref } from 'vue'
import { readAddress } from './address'
import { startLoadingBar, toast } from './notices'
import { loadCode } from './code'
import { foregroundMoves, inForeground } from './foreground'
import { invalidatePage } from './changes'
import { nextPaint } from './frame'
import { interceptBackPress } from './layers'
import type { Listeners, Stop } from './lifetime'
import { listen, notify } from './lifetime'
import type { PageInstance } from './page-context'
import { createPage } from './page-context'
import type { PageSource } from './page-table'
import { cameBack, currentTab, depths, incomingPage, isTab, openPages, pendingNavigations, stack, topPage } from './stack'

export interface Step { kind: 'open' | 'replace' | 'tab' | 'back'; address: string }

const codeMaskAfter = 300
const codeTimeout = 15_000

let source: PageSource = { table: {}, first: {}, loadTable: async () => ({}), load: async () => undefined }

export const tabBar = ref<{ hidden?: boolean; background?: string }>({})

export function usePages(pages: PageSource): void {
  source = pages
}

const isKnown = (route: string) => Object.hasOwn(source.table, route)

let table: Promise<void> | undefined

/** The table of all pages isn't part of the start. Whatever leads to another page waits for it. */
function learnPages(): Promise<void> {
  table ??= source.loadTable().then((table) => {
    source = { ...source, table }
  }).catch((error) => {
    table = undefined // the next one asks again
    throw error
  })
  return table
}

export async function isPage(route: string): Promise<boolean> {
  if (!isKnown(route))
    await loadCode(learnPages)
  return isKnown(route)
}

/** The pages that can be gone back to, bottom first. */
export function pageStack(): readonly { route: string; query: Readonly<Record<string, string>> }[] {
  return stack.value.map(({ route, query }) => ({ route, query }))
}

export function setTabBar(look: { hidden?: boolean; background?: string }): void {
  tabBar.value = { ...tabBar.value, ...look }
}

// ---- Watching steps

const befores: Listeners<[step: Step]> = new Set()
const afters: Listeners<[step: Step]> = new Set()

/** Watchers only watch: they cannot stop a step. `after` follows success alone. */
export function whenNavigating(watch: { before?(step: Step): void; after?(step: Step): void }): Stop {
  const stops = [watch.before && listen(befores, watch.before), watch.after && listen(afters, watch.after)]
  return () => stops.forEach(stop => stop?.())
}

// ---- One movement at a time

let lastMovement: Promise<unknown> = Promise.resolve()

function inTurn(move: () => Promise<boolean>): Promise<boolean> {
  pendingNavigations.value++
  const movement = lastMovement.then(move).catch((error) => {
    console.error(error)
    return false
  }).finally(() => pendingNavigations.value--)
  lastMovement = movement
  return movement
}

const opening = new Map<string, Promise<boolean>>()

/** Asking again for what is just being opened gives the same answer and one page. */
function openInTurn(key: string, move: () => Promise<boolean>): Promise<boolean> {
  let movement = opening.get(key)
  if (!movement) {
    movement = inTurn(move).finally(() => opening.delete(key))
    opening.set(key, movement)
  }
  return movement
}

// ---- Showing and hiding

function show(page: PageInstance | undefined): void {
  if (page && !page.isShown && inForeground.value) {
    page.isShown = true
    notify(page.shown)
    if (page.wasShown)
      void nextPaint().then(() => page.isShown && invalidatePage(page)) // what stood there is seen first
    page.wasShown = true
  }
}

function hide(page: PageInstance | undefined): void {
  if (page?.isShown) {
    page.isShown = false
    notify(page.hidden)
  }
}

foregroundMoves.shown = () => show(topPage.value)
foregroundMoves.hidden = () => hide(topPage.value)

/** Has a covered page painted before those above it move away; without a screen to paint on it goes on at once. */
async function uncover(page: PageInstance): Promise<void> {
  if (depths.value.has(page) || !inForeground.value)
    return
  incomingPage.value = page
  await nextTick()
  await Promise.race([
    new Promise(resolve => requestAnimationFrame(() => requestAnimationFrame(resolve))),
    new Promise(resolve => setTimeout(resolve, 200)),
  ])
}

function close(pages: PageInstance[]): void {
  incomingPage.value = undefined
  for (const page of [...pages].reverse()) {
    page.closed = true
    openPages.splice(openPages.indexOf(page), 1)
    if (page === currentTab.value)
      currentTab.value = undefined
    void nextTick(() => notify(page.gone))
  }
}

// ---- Opening

/** The code that has come: such a page opens without asking the browser again. */
const codes = new Map<string, Component>()

const codeOf = (route: string) => source.first[route] ?? codes.get(route)

async function fetchCode(route: string): Promise<Component | undefined> {
  const module = await source.load(route)
  if (!module)
    return console.error(`There is no page ${route}`) as undefined
  codes.set(route, module.default)
  return module.default
}

/** Tells the user that it takes a while, who may give up by going back. */
async function awaitCode<T>(name: string, load: () => Promise<T>): Promise<T | undefined> {
  let unmask: Stop | undefined
  let stopTaking: Stop | undefined
  const timers: ReturnType<typeof setTimeout>[] = []
  const givenUp = new Promise<undefined>((resolve) => {
    stopTaking = interceptBackPress(() => resolve(undefined))
    timers.push(setTimeout(() => unmask = startLoadingBar(), codeMaskAfter), setTimeout(() => {
      toast('抱歉，网络暂时不给力')
      resolve(undefined)
    }, codeTimeout))
  })
  try {
    return await Promise.race([loadCode(load), givenUp])
  }
  catch (error) {
    console.error(`The code of ${name} did not load`, error)
  }
  finally {
    timers.forEach(clearTimeout)
    stopTaking?.()
    unmask?.()
  }
}

const loadPage = (route: string) =>
  awaitCode(route, async () => await fetchCode(route) ?? void toast('这个页面暂时打不开'))

async function onceKnown(address: string, open: () => Promise<boolean>): Promise<boolean> {
  const learn = () => learnPages().then(() => true)
  return (isKnown(readAddress(address).route) || await awaitCode('the page table', learn)) ? open() : false
}

/** Puts a new page on top. False when its code doesn't come, or its set-up or first render throws; it is then gone again. */
async function mount(page: PageInstance, code: Component | Promise<Component | undefined>): Promise<boolean> {
  const below = topPage.value
  const tabBefore = currentTab.value
  if (isTab(page)) {
    currentTab.value = page
    openPages.splice(openPages.findLastIndex(isTab) + 1, 0, page)
  }
  else {
    openPages.push(page)
  }
  if (!page.component) {
    await nextPaint()
    page.component = await code
  }
  await nextTick()
  if (page.failure === undefined && page.mounted)
    return true
  if (page.component) {
    console.error(`The page ${page.route} could not be shown`, page.failure)
    toast('这个页面没有显示出来')
  }
  close([page])
  currentTab.value = tabBefore
  await nextTick()
  if (below && !below.leaving)
    show(below)
  return false
}

/** Shows a page in place of `replaced` ones, which go once it stands. */
async function openNew(address: string, replaced: () => PageInstance[], kind?: Step['kind']): Promise<boolean> {
  const { route, query } = readAddress(address)
  if (!isKnown(route)) {
    console.error(`There is no page ${route}`)
    return false
  }
  if (kind)
    notify(befores, { kind, address })
  const code = codeOf(route) ?? loadPage(route)
  // A tap is answered at once, with the page's ground alone. Its code comes, and is set up, while it moves in.
  const comesWhole = !topPage.value || route in source.first || source.table[route]!.overlay
  const component = comesWhole ? await code : undefined
  if (comesWhole && !component)
    return false
  const going = replaced()
  const below = topPage.value
  if (below && !going.includes(below))
    hide(below)
  const page = createPage(address, route, query, source.table[route]!, component)
  going.forEach(old => old.leaving = true)
  if (!await mount(page, code)) {
    going.forEach(old => old.leaving = false)
    show(topPage.value)
    return false
  }
  close(going)
  await nextTick()
  show(page)
  await nextTick()
  if (kind)
    notify(afters, { kind, address })
  return true
}

/** Shows a tab page, closing what lies above the tabs; opened before, it is as it was left. */
function switchTab(address: string): Promise<boolean> {
  const { route } = readAddress(address)
  return openInTurn(`tab ${route}`, async () => {
    const above = () => openPages.filter(page => !isTab(page))
    const page = openPages.find(page => page.route === route)
    if (!page)
      return openNew(address, above, 'tab')
    notify(befores, { kind: 'tab', address })
    if (page !== topPage.value) {
      if (topPage.value && isTab(topPage.value))
        hide(topPage.value)
      await uncover(page)
      close(above())
      currentTab.value = page
      await nextTick()
      show(page)
      await nextTick()
    }
    notify(afters, { kind: 'tab', address })
    return true
  })
}

const leadsToTab = (address: string) => source.table[readAddress(address).route]?.tab !== undefined

/** True once the page is set up, mounted, shown and the view is up to date. */
export function openPage(address: string): Promise<boolean> {
  return onceKnown(address, () => leadsToTab(address)
    ? switchTab(address)
    : openInTurn(`open ${address}`, () => openNew(address, () => [], 'open')))
}

/** In place of the page on top, and of those below it that belong to it. */
export function replacePage(address: string, pages = 1): Promise<boolean> {
  return onceKnown(address, () => leadsToTab(address)
    ? switchTab(address)
    : openInTurn(`replace ${address}`, () => openNew(address, () => stack.value.slice(-pages), 'replace')))
}

/** Closes every page and begins anew with this one. */
export function restartAt(address: string): Promise<boolean> {
  return onceKnown(address, () => openInTurn(`restart ${address}`, () => openNew(address, () => [...openPages])))
}

// ---- Going back

async function closeTop(count: number): Promise<boolean> {
  const pages = stack.value
  const going = pages.slice(Math.max(1, pages.length - count))
  const left = pages[pages.length - going.length - 1]
  if (!going.length || !left)
    return false
  const step: Step = { kind: 'back', address: left.address }
  notify(befores, step)
  await uncover(left)
  close(going)
  cameBack.value = true
  await nextTick()
  show(left)
  await nextTick()
  notify(afters, step)
  return true
}

/** Further than the stack is deep ends on its first page. False when nothing is below. */
export function goBack(pages = 1): Promise<boolean> {
  return inTurn(() => closeTop(pages))
}

/** A page, and `count - 1` below it that belong to it. */
export function pagesDownFrom(page: PageInstance, count: number): PageInstance[] {
  const place = stack.value.indexOf(page) + 1
  return place ? stack.value.slice(Math.max(0, place - count), place) : [page]
}

/**
 * Closes pages that lie on each other. When the user has opened another one meanwhile, they go from under it, unseen.
 * False when nothing is below to go back to.
 */
export function closePages(pages: readonly PageInstance[]): Promise<boolean> {
  return inTurn(async () => {
    const left = pages.filter(page => !page.closed)
    if (topPage.value && left.includes(topPage.value))
      return closeTop(left.length)
    close(left.filter(page => !isTab(page)))
    await nextTick()
    return true
  })
}

// ---- Another user

/**
 * The pages are this user's from now on. What another one had open is closed, wherever it lies; a tab begins anew. A login may have
 * been a mere layer: the page below it is shown anew in any case, and reads what there is for this user.
 */
export function handPagesTo(user: string): Promise<boolean> {
  return inTurn(async () => {
    const others = openPages.filter(page => page.owner && page.owner !== user)
    const tab = currentTab.value
    close(others)
    openPages.forEach(page => page.owner = user)
    if (tab?.closed) {
      currentTab.value = createPage(tab.route, tab.route, {}, tab.settings, tab.component)
      openPages.unshift(currentTab.value)
    }
    await nextTick()
    if (!topPage.value)
      return openNew(homeRoute(), () => [])
    hide(topPage.value)
    show(topPage.value)
    await nextTick()
    return true
  })
}

const homeRoute = () => Object.keys(source.table).find(route => source.table[route]!.tab === 0)!

/** The first tab, where a page with nothing below it leads back to. */
export const goHome = (): Promise<boolean> => openPage(homeRoute())

/** Loads a page's code ahead of its opening, which then waits for nothing. */
export async function preloadPage(address: string): Promise<void> {
  const { route } = readAddress(address)
  await learnPages().then(() => codeOf(route) ?? fetchCode(route)).catch(() => {})
}
