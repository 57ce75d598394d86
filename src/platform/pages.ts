import type { Component } from 'vue'
import { nextTick, ref } from 'vue'
import { readAddress } from './address'
import { startLoadingBar, toast } from './notices'
import { loadCode } from './code'
import { foregroundHooks, inForeground } from './foreground'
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

const loadingBarAfter = 300
const codeTimeout = 15_000

let source: PageSource = { table: {}, first: {}, loadTable: async () => ({}), load: async () => undefined }

export const tabBar = ref<{ hidden?: boolean; background?: string }>({})

export function usePages(pages: PageSource): void {
  source = pages
}

const isKnown = (route: string) => Object.hasOwn(source.table, route)

let table: Promise<void> | undefined

/** Loads the table of all pages, which isn't part of the initial code. Pages outside the initial table wait for it. */
function loadPageTable(): Promise<void> {
  table ??= source.loadTable().then((table) => {
    source = { ...source, table }
  }).catch((error) => {
    table = undefined // the next call tries again
    throw error
  })
  return table
}

export async function isPage(route: string): Promise<boolean> {
  if (!isKnown(route))
    await loadCode(loadPageTable)
  return isKnown(route)
}

/** The page stack, bottom first. */
export function pageStack(): readonly { route: string; query: Readonly<Record<string, string>> }[] {
  return stack.value.map(({ route, query }) => ({ route, query }))
}

export function setTabBar(look: { hidden?: boolean; background?: string }): void {
  tabBar.value = { ...tabBar.value, ...look }
}

// ---- Listening to navigation

const beforeListeners: Listeners<[step: Step]> = new Set()
const afterListeners: Listeners<[step: Step]> = new Set()

/** Listeners can't prevent a navigation. `after` runs only when it has succeeded. */
export function whenNavigating(watch: { before?(step: Step): void; after?(step: Step): void }): Stop {
  const stops = [watch.before && listen(beforeListeners, watch.before), watch.after && listen(afterListeners, watch.after)]
  return () => stops.forEach(stop => stop?.())
}

// ---- One navigation at a time

let lastNavigation: Promise<unknown> = Promise.resolve()

function inTurn(navigate: () => Promise<boolean>): Promise<boolean> {
  pendingNavigations.value++
  const navigation = lastNavigation.then(navigate).catch((error) => {
    console.error(error)
    return false
  }).finally(() => pendingNavigations.value--)
  lastNavigation = navigation
  return navigation
}

const opening = new Map<string, Promise<boolean>>()

/** A second call for a page that is still being opened returns the same promise, so the page opens once. */
function openInTurn(key: string, navigate: () => Promise<boolean>): Promise<boolean> {
  let navigation = opening.get(key)
  if (!navigation) {
    navigation = inTurn(navigate).finally(() => opening.delete(key))
    opening.set(key, navigation)
  }
  return navigation
}

// ---- Showing and hiding

function show(page: PageInstance | undefined): void {
  if (page && !page.isShown && inForeground.value) {
    page.isShown = true
    notify(page.shown)
    if (page.wasShown)
      void nextPaint().then(() => page.isShown && invalidatePage(page)) // the page shows its old data first
    page.wasShown = true
  }
}

function hide(page: PageInstance | undefined): void {
  if (page?.isShown) {
    page.isShown = false
    notify(page.hidden)
  }
}

foregroundHooks.shown = () => show(topPage.value)
foregroundHooks.hidden = () => hide(topPage.value)

/**
 * Renders a page before it comes to the top, so that it isn't blank when the pages above it move away. Does nothing if the page
 * is rendered already, or while the app is in the background.
 */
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

/** The page code loaded so far. These pages open without another import. */
const codes = new Map<string, Component>()

const codeOf = (route: string) => source.first[route] ?? codes.get(route)

async function fetchCode(route: string): Promise<Component | undefined> {
  const module = await source.load(route)
  if (!module)
    return console.error(`There is no page ${route}`) as undefined
  codes.set(route, module.default)
  return module.default
}

/** Loads code, and shows a loading bar when that takes a while. The user can give up by going back. */
async function awaitCode<T>(name: string, load: () => Promise<T>): Promise<T | undefined> {
  let unmask: Stop | undefined
  let stopIntercepting: Stop | undefined
  const timers: ReturnType<typeof setTimeout>[] = []
  const givenUp = new Promise<undefined>((resolve) => {
    stopIntercepting = interceptBackPress(() => resolve(undefined))
    timers.push(setTimeout(() => unmask = startLoadingBar(), loadingBarAfter), setTimeout(() => {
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
    stopIntercepting?.()
    unmask?.()
  }
}

const loadPage = (route: string) =>
  awaitCode(route, async () => await fetchCode(route) ?? void toast('这个页面暂时打不开'))

async function onceKnown(address: string, open: () => Promise<boolean>): Promise<boolean> {
  const learn = () => loadPageTable().then(() => true)
  return (isKnown(readAddress(address).route) || await awaitCode('the page table', learn)) ? open() : false
}

/** Puts a new page on top. False when its code doesn't load, or its set-up or first render throws; the page is then removed again. */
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

/** Opens a page, and closes the `replaced` ones once it is rendered. */
async function openNew(address: string, replaced: () => PageInstance[], kind?: Step['kind']): Promise<boolean> {
  const { route, query } = readAddress(address)
  if (!isKnown(route)) {
    console.error(`There is no page ${route}`)
    return false
  }
  if (kind)
    notify(beforeListeners, { kind, address })
  const code = codeOf(route) ?? loadPage(route)
  // A tap is answered at once: the page opens, usually with a skeleton, while its code is still loading. The very first page and
  // overlays wait for their code instead, and the initial pages have theirs already.
  const waitsForCode = !topPage.value || route in source.first || source.table[route]!.overlay
  const component = waitsForCode ? await code : undefined
  if (waitsForCode && !component)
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
    notify(afterListeners, { kind, address })
  return true
}

/** Switches to a tab page and closes the pages above the tabs. A tab that was opened before keeps its state. */
function switchTab(address: string): Promise<boolean> {
  const { route } = readAddress(address)
  return openInTurn(`tab ${route}`, async () => {
    const above = () => openPages.filter(page => !isTab(page))
    const page = openPages.find(page => page.route === route)
    if (!page)
      return openNew(address, above, 'tab')
    notify(beforeListeners, { kind: 'tab', address })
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
    notify(afterListeners, { kind: 'tab', address })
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

/** Replaces the top page, or the topmost `pages` pages. A tab page replaces all pages above the tabs. */
export function replacePage(address: string, pages = 1): Promise<boolean> {
  return onceKnown(address, () => leadsToTab(address)
    ? switchTab(address)
    : openInTurn(`replace ${address}`, () => openNew(address, () => stack.value.slice(-pages), 'replace')))
}

/** Closes all pages and opens this one. */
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
  notify(beforeListeners, step)
  await uncover(left)
  close(going)
  cameBack.value = true
  await nextTick()
  show(left)
  await nextTick()
  notify(afterListeners, step)
  return true
}

/** Goes back by `pages` pages, at most to the first one. False when there is nothing below. */
export function goBack(pages = 1): Promise<boolean> {
  return inTurn(() => closeTop(pages))
}

/** A page and the `count - 1` pages below it. */
export function pagesDownFrom(page: PageInstance, count: number): PageInstance[] {
  const place = stack.value.indexOf(page) + 1
  return place ? stack.value.slice(Math.max(0, place - count), place) : [page]
}

/**
 * Closes pages that lie directly above each other. If the user has opened another page on top of them meanwhile, they are removed
 * unseen below it. False when there is no page below to go back to.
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
 * Hands the open pages over to this user. Pages of another user are closed; the current tab, if among them, is created anew. The
 * top page is then hidden and shown again, so that it loads its data for this user: the login may have been only a layer above
 * it.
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

/** Opens the first tab. The back arrow of a page with nothing below it leads there. */
export const goHome = (): Promise<boolean> => openPage(homeRoute())

/** Loads a page's code in advance, so that the page opens without delay. */
export async function preloadPage(address: string): Promise<void> {
  const { route } = readAddress(address)
  await loadPageTable().then(() => codeOf(route) ?? fetchCode(route)).catch(() => {})
}
