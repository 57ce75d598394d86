import { onMounted, onUnmounted } from 'vue'
import type { Stop } from './lifetime'
import { listen, stopOnUnmount } from './lifetime'
import type { PageInstance } from './page-context'
import { currentPage } from './page-context'
import { closePages, pagesDownFrom, replacePage } from './pages'
import { topPage } from './stack'

export interface Page<K extends string> {
  readonly route: string
  readonly query: Readonly<Partial<Record<K, string>>>
  /** In pixels, reactive: what is drawn from it is drawn anew with each step of a scroll. */
  readonly scrollTop: number
  /** Whether it has moved under its bars, reactive. */
  readonly isScrolled: boolean
  /** Of the system title bar. */
  title: string
  scrollTo(top: number, smooth?: boolean): void
  /**
   * Ends this page, and `pages - 1` below it, after `delay` ms. Until then it takes no taps, so what it did isn't done twice. True
   * as soon as it has gone, whoever closed it; what the user has opened meanwhile stays.
   */
  leave(delay?: number, pages?: number): Promise<boolean>
  /** Another page takes its place in the same way, unless the user has left it meanwhile; true when that page stands there. */
  replace(address: string, delay?: number): Promise<boolean>
}

async function end(page: PageInstance, delay: number, go: () => Promise<boolean>): Promise<boolean> {
  page.ending = true
  try {
    if (delay && !page.closed) {
      await new Promise<void>((resolve) => {
        setTimeout(resolve, delay)
        page.gone.add({ run: resolve })
      })
    }
    return await go()
  }
  finally {
    page.ending = false
  }
}

export function usePage<K extends string = string>(): Page<K> {
  const page = currentPage()
  return {
    route: page.route,
    query: page.query as Readonly<Partial<Record<K, string>>>,
    get scrollTop() { return page.scrollTop },
    get isScrolled() { return page.isScrolled },
    get title() { return page.title },
    set title(title) { page.title = title },
    scrollTo: (top, smooth = false) => page.scroller?.scrollTo({ top, behavior: smooth ? 'smooth' : 'instant' }),
    leave(delay = 0, pages = 1) {
      const ending = pagesDownFrom(page, pages) // one of them may go by itself meanwhile
      return end(page, delay, async () => page.closed || closePages(ending))
    },
    replace: (address, delay = 0) => end(page, delay, async () => topPage.value === page && replacePage(address)),
  }
}

/** What a page's sheets and dialogs move into: they end with the page, and cover its title bar and the tab bar too. */
export function usePageLayer(): () => HTMLElement | undefined {
  const page = currentPage()
  return () => page.layer
}

/** What the page itself fills, between the system title bar and the tab bar. */
export function usePageBox(): () => HTMLElement | undefined {
  const page = currentPage()
  return () => page.box
}

/** Runs when the page comes to the top, or the app to the front; at once for a part that is mounted later. */
export function whenShown(run: () => void): Stop {
  const page = currentPage()
  onMounted(() => page.isShown && run())
  return listen(page.shown, run)
}

/**
 * Runs when what the page shows may no longer be true: it comes back into view, something was done on it (`useBusy`), or somebody
 * has signed in. Read it again then, quietly, and leave alone what the user has typed. `isOther`: after a login, or for another company.
 * `isOwn`: by what was done on this page.
 */
export function whenOutdated(run: (isOther: boolean, isOwn?: boolean) => void): Stop {
  return listen(currentPage().outdated, run)
}

export function whenHidden(run: () => void): Stop {
  return listen(currentPage().hidden, run)
}

/** The phone's back key or gesture, or the arrow of the title bar. True: the press is used up. The latest handler comes first. */
export function whenBackPressed(run: () => boolean): Stop {
  const handlers = currentPage().backPressed
  const handler = { run }
  handlers.push(handler)
  return stopOnUnmount(() => void handlers.splice(handlers.indexOf(handler), 1))
}

export function whenScrolled(run: (top: number) => void): Stop {
  return listen(currentPage().scrolled, run)
}

export function whenBottomReached(run: () => void): Stop {
  return listen(currentPage().bottomReached, run)
}

/** The sign of refreshing shows until what `run` began has ended. */
export function whenPulledDown(run: () => unknown): Stop {
  return listen(currentPage().pulledDown, run)
}

/** Once per tap on this page's tab, also when it is the current one. */
export function whenTabTapped(run: () => void): Stop {
  return listen(currentPage().tabTapped, run)
}

/** Keeps the page from scrolling while `locked` is true. */
export function lockScroll(locked: () => boolean): void {
  const { scrollLocks } = currentPage()
  scrollLocks.add(locked)
  onUnmounted(() => scrollLocks.delete(locked))
}

/** Timers that end with their component, not when the page is hidden. */
export function useTimers(): { after(ms: number, run: () => void): Stop; every(ms: number, run: () => void): Stop } {
  const running = new Set<Stop>()
  onUnmounted(() => running.forEach(stop => stop()))
  const keep = (end: () => void): Stop => {
    const stop = () => {
      end()
      running.delete(stop)
    }
    running.add(stop)
    return stop
  }
  return {
    after(ms, run) {
      const stop = keep(() => clearTimeout(timer))
      const timer = setTimeout(() => {
        stop()
        run()
      }, ms)
      return stop
    },
    every(ms, run) {
      const timer = setInterval(run, ms)
      return keep(() => clearInterval(timer))
    },
  }
}
