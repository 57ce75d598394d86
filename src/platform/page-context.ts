import type { Component, InjectionKey } from 'vue'
import { getCurrentInstance, inject, shallowReactive } from 'vue'
import type { Listeners } from './lifetime'
import type { PageSettings } from './page-table'
import { currentSession, signedInUser } from './storage'

/** What is known about the reason why a page's data may be outdated. */
export interface OutdatedCause {
  /** The user has signed in or out, or changed the company. */
  accountChanged: boolean
  /** Something was done on this page, or a new price has taken effect. */
  changedHere: boolean
}

/** One page, from its opening to its closing. */
export interface PageInstance {
  readonly key: number
  readonly route: string
  readonly query: Readonly<Record<string, string>>
  readonly address: string
  readonly settings: PageSettings
  /** Undefined while the page's code is loading. */
  component: Component | undefined
  /** Id of the user who was signed in when the page was opened, or of the first to sign in since then. Empty when there was none. */
  owner: string
  /** The `currentSession()` when the page was opened, or when it was last told that its data may be outdated. */
  session: string
  /** On top, with the app in the foreground. */
  isShown: boolean
  /** It has been shown at least once. */
  wasShown: boolean
  /** Set by `PageBox` when the set-up or the first render throws. */
  failure?: unknown
  mounted: boolean
  closed: boolean
  /** The page is being replaced and no longer part of `stack`. */
  leaving: boolean
  /** The page has finished and is about to close: only its title bar still takes taps. */
  ending: boolean
  title: string
  scrollTop: number
  isScrolled: boolean
  readonly shown: Listeners<[]>
  readonly hidden: Listeners<[]>
  readonly outdated: Listeners<[OutdatedCause]>
  readonly backPressed: { run: () => boolean }[]
  readonly scrolled: Listeners<[top: number]>
  readonly bottomReached: Listeners<[]>
  readonly pulledDown: Listeners<[]>
  readonly tabTapped: Listeners<[]>
  readonly gone: Listeners<[]>
  readonly scrollLocks: Set<() => boolean>
  /** The whole area of the page, including title bar and tab bar. Its sheets and dialogs are rendered here. */
  layer: HTMLElement | undefined
  /**
   * The area for the page's own content, between the shell's title bar and the tab bar. Elements with `position: fixed` stay
   * inside it.
   */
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

/** The page that contains the component being set up. */
export function currentPage(): PageInstance {
  const page = getCurrentInstance() && inject(pageKey, undefined)
  if (!page)
    throw new Error('Only a component inside a page can ask for its page, and only during its set-up')
  return page
}
