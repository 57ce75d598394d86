import { computed, ref, shallowReactive, shallowRef } from 'vue'
import type { OpenPage } from './page-context'

/** All pages that live, painted or not: first the tab pages that were opened, then those above them. */
export const openPages = shallowReactive<OpenPage[]>([])
export const currentTab = shallowRef<OpenPage>()
/** While pages move, none of them takes taps. */
export const pagesMove = ref(0)

/** The user went back to the page on top, and hasn't touched it since: it may not lead them away again by itself. */
export const cameBack = ref(false)

export const isTab = (page: OpenPage) => page.settings.tab !== undefined

/** The pages that can be gone back to, bottom first. */
export const stack = computed(() => openPages.filter(page => !page.leaving && (!isTab(page) || page === currentTab.value)))
export const topPage = computed(() => stack.value.at(-1))

/** The top page, and under overlay pages those that they cover. */
export const paintedPages = computed(() => {
  const painted = new Set<OpenPage>()
  for (const page of stack.value.toReversed()) {
    painted.add(page)
    if (!page.settings.overlay)
      break
  }
  return painted
})
