import { computed, ref, shallowReactive, shallowRef } from 'vue'
import type { PageInstance } from './page-context'

/** All pages that live, painted or not: first the tab pages that were opened, then those above them. */
export const openPages = shallowReactive<PageInstance[]>([])
export const currentTab = shallowRef<PageInstance>()
/** While pages move, none of them takes taps. */
export const pendingNavigations = ref(0)

/** The user went back to the page on top, and hasn't touched it since: it may not lead them away again by itself. */
export const cameBack = ref(false)

export const isTab = (page: PageInstance) => page.settings.tab !== undefined

/** The pages that can be gone back to, bottom first. */
export const stack = computed(() => openPages.filter(page => !page.leaving && (!isTab(page) || page === currentTab.value)))
export const topPage = computed(() => stack.value.at(-1))

/** The browser has moved the page already, under the user's finger: the app doesn't do so again. */
export const movedByFinger = ref(false)

export type Depth = 'top' | 'seen' | 'next' | 'unseen' | 'deep'

/** A page from deeper down, or another tab, that is about to be on top. */
export const incomingPage = shallowRef<PageInstance>()

/**
 * How far below the user's eyes a page lies: on top; seen through overlay pages; next, painted already, so that it is
 * there as soon as the pages above it move away; unseen, a tab that is laid out before it takes the other one's place;
 * or deep, where it costs nothing.
 */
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
