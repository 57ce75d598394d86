import type { Component, InjectionKey } from 'vue'
import { getCurrentInstance, inject, shallowReactive } from 'vue'
import type { Listeners } from './lifetime'
import type { PageSettings } from './page-table'
import { currentSession, signedInUser } from './storage'

/** One page of the stack, from its opening to its closing. */
export interface PageInstance {
  readonly key: number
  readonly route: string
  readonly query: Readonly<Record<string, string>>
  readonly address: string
  readonly settings: PageSettings
  /** Missing while the page is only its ground. */
  component: Component | undefined
  /** Who was signed in when it was opened, or the first who signed in since; empty for nobody. */
  owner: string
  /** Whom it told last what it shows. */
  session: string
  /** On top, with the app in the foreground. */
  isShown: boolean
  /** It was shown before. */
  wasShown: boolean
  /** Set by the box when the set-up or the first render throws. */
  failure?: unknown
  mounted: boolean
  closed: boolean
  /** Replaced or about to go: no longer part of the stack that others see. */
  leaving: boolean
  /** Its work is done: it takes no taps until it has gone. */
  ending: boolean
  title: string
  scrollTop: number
  isScrolled: boolean
  readonly shown: Listeners<[]>
  readonly hidden: Listeners<[]>
  readonly outdated: Listeners<[isOther: boolean, isOwn: boolean]>
  readonly backPressed: { run: () => boolean }[]
  readonly scrolled: Listeners<[top: number]>
  readonly bottomReached: Listeners<[]>
  readonly pulledDown: Listeners<[]>
  readonly tabTapped: Listeners<[]>
  readonly gone: Listeners<[]>
  readonly scrollLocks: Set<() => boolean>
  /** All that it covers, title bar and tab bar included: the place of its sheets and dialogs. */
  layer: HTMLElement | undefined
  /** What the page itself fills; its fixed parts stay inside. */
  box: HTMLElement | undefined
  scroller: HTMLElement | undefined
}

export const pageKey: InjectionKey<PageInstance> = Symbol('page')

let lastKey = 0

export function createPage(address: string, route: string, query: Record<string, string>, settings: PageSettings, component?: Component): PageInstance {
  return shallowReactive({
    key: ++lastKey,
    address,
    route,
    query: Object.freeze(query),
    settings,
    component,
    owner: signedInUser(),
    session: currentSession(),
    title: settings.heading ?? settings.title ?? 'rara',
    isShown: false,
    wasShown: false,
    mounted: false,
    closed: false,
    leaving: false,
    ending: false,
    scrollTop: 0,
    isScrolled: false,
    layer: undefined,
    box: undefined,
    scroller: undefined,
    shown: new Set(),
    hidden: new Set(),
    outdated: new Set(),
    gone: new Set(),
    backPressed: shallowReactive([]),
    scrolled: new Set(),
    bottomReached: new Set(),
    pulledDown: shallowReactive(new Set()),
    tabTapped: new Set(),
    scrollLocks: shallowReactive(new Set()),
  })
}

/** The page in which the component that is being set up stands. */
export function currentPage(): PageInstance {
  const page = getCurrentInstance() && inject(pageKey, undefined)
  if (!page)
    throw new Error('Only a component inside a page can ask for its page, and only during its set-up')
  return page
}
