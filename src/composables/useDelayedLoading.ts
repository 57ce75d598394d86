import { getCurrentScope, onScopeDispose } from 'vue'
import type { Stop } from '@/platform'
import { pageStack, startLoadingBar, startMask } from '@/platform'

const showAfter = 500
/** In ms. An indicator that has only just appeared stays this much longer, so that it doesn't flash. */
const stayFor = 1000
const longest = 8000

/** Identifies the page on top: each page that is opened has a `query` object of its own. */
const pageOnTop = () => pageStack().at(-1)?.query

/**
 * Shows a loading bar, but only when the work takes a while, and never for long. With `mask`, the whole page is covered, for work
 * that does more than load data.
 */
export function useDelayedLoading(title = '加载中', mask = false) {
  let start = 0
  let timer: ReturnType<typeof setTimeout> | undefined
  let endMask: Stop | undefined

  function end(): void {
    clearTimeout(timer)
    endMask?.()
    endMask = undefined
  }

  // The component may be unmounted while its page stays open.
  if (getCurrentScope())
    onScopeDispose(end)

  return {
    showLoading() {
      clearTimeout(timer)
      start = Date.now()
      const page = pageOnTop()
      timer = setTimeout(() => {
        if (page !== pageOnTop())
          return end() // the user has left the page, and no longer waits for the work
        endMask ??= (mask ? startMask : startLoadingBar)(title)
        timer = setTimeout(end, longest - showAfter)
      }, showAfter)
    },
    hideLoading() {
      const passed = Date.now() - start
      if (passed < showAfter || passed >= 2 * showAfter)
        return end()
      clearTimeout(timer)
      timer = setTimeout(end, stayFor)
    },
  }
}
