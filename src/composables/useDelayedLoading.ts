import { getCurrentScope, onScopeDispose } from 'vue'
import type { Stop } from '@/platform'
import { pageStack, startLoadingBar, startMask } from '@/platform'

const showAfter = 500
/** An indicator that has just come stays this much longer, so that it doesn't flash. */
const stayFor = 1000
const longest = 8000

/** Each opening of a page has a query record of its own. */
const pageOnTop = () => pageStack().at(-1)?.query

/** Tells of work only when it takes a while, and never for long. `mask` covers the page, for what isn't only read. */
export function useDelayedLoading(title = '加载中', mask = false) {
  let start = 0
  let timer: ReturnType<typeof setTimeout> | undefined
  let endMask: Stop | undefined

  function end(): void {
    clearTimeout(timer)
    endMask?.()
    endMask = undefined
  }

  // Who shows it may go while the page stays, as a tab does.
  if (getCurrentScope())
    onScopeDispose(end)

  return {
    showLoading() {
      clearTimeout(timer)
      start = Date.now()
      const page = pageOnTop()
      timer = setTimeout(() => {
        if (page !== pageOnTop())
          return end() // the user has gone on, and the work is no longer theirs to wait for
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
