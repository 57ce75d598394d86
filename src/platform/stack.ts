import { computed, ref, shallowReactive, shallowRef } from 'vue'
import type { PageInstance } from './page-context'

/** All open pages, rendered or not: first the tab pages that have been opened, then the pages above them. */
export const openPages = shallowReactive<PageInstance[]>([])
export const currentTab = shallowRef<PageInstance>()
/** The number of navigations that are under way. Meanwhile the pages' content takes no taps. */
export const pendingNavigations = ref(0)

/** The user has come back to a page, and hasn't tapped anything since. Meanwhile a guest isn't sent to the login again. */
export const cameBack = ref(false)

export const isTab = (page: PageInstance) => page.settings.tab !== undefined

/** The page stack, bottom first: the current tab, and the pages above it. */
export const stack = computed(() => openPages.filter(page => !page.leaving && (!isTab(page) || page === currentTab.value)))
export const topPage = computed(() => stack.value.at(-1))

/** The browser has already moved the page during the user's swipe, so the app must not animate it again. */
export const movedByFinger = ref(false)

/**
 * How deep a page lies in the stack:
 * - top: it is on top
 * - seen: it isn't on top, but may be visible, for instance behind an overlay page
 * - next: it is covered, but rendered, so that it is there as soon as the pages above it move away
 * - unseen: a tab that is being rendered before it replaces the current one
 * - deep: it isn't rendered
 */
export type Depth = 'top' | 'seen' | 'next' | 'unseen' | 'deep'

/** A page from deeper down, or another tab, that is about to be on top. */
export const incomingPage = shallowRef<PageInstance>()

/** The depth of each page that is rendered, except those that are being replaced. */
export const depths = computed(() => {
  const depths = new Map<PageInstance, Depth>()
  let depth: Depth = 'top'
  for (const page of [...stack.value].reverse()) {
    depths.set(page, depth)
    if (depth === 'next')
      break
    depth = page.settings.overlay ? 'seen' : 'next'
  }
  if (incomingPage.value && !depths.has(incomingPage.value))
    depths.set(incomingPage.value, topPage.value && isTab(topPage.value) ? 'unseen' : 'seen')
  return depths
})
