import { onMounted, onUnmounted } from 'vue'
import type { Stop } from './lifetime'
import { listen, stopOnUnmount } from './lifetime'
import type { OutdatedCause, PageInstance } from './page-context'
import { currentPage } from './page-context'
import { closePages, pagesDownFrom, replacePage } from './pages'
import { topPage } from './stack'

export interface Page<K extends string> {
  readonly route: string
  readonly query: Readonly<Partial<Record<K, string>>>
  /** In pixels. Reactive: a component that uses it renders again with every scroll event. */
  readonly scrollTop: number
  /** Whether the page is scrolled down from its top. Reactive. */
  readonly isScrolled: boolean
  /** The text of the title bar. */
  title: string
  scrollTo(top: number, smooth?: boolean): void
  /**
   * Closes this page, and `pages - 1` below it, after `delay` ms. Until then only its title bar takes taps, so that nothing is
   * done twice. Resolves to true once the page is closed, even if the user was faster. Pages that the user has opened on top
   * meanwhile stay.
   */
  leave(delay?: number, pages?: number): Promise<boolean>
  /**
   * Replaces this page by another one in the same way, unless the user has left it meanwhile. Resolves to true once the new page
   * is shown.
   */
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
      const ending = pagesDownFrom(page, pages) // determined now, since one of them may be closed during the delay
      return end(page, delay, async () => page.closed || closePages(ending))
    },
    replace: (address, delay = 0) => end(page, delay, async () => topPage.value === page && replacePage(address)),
  }
}

/**
 * The element into which a page's sheets and dialogs are teleported. They disappear with the page, and cover its title bar and
 * the tab bar, too.
 */
export function usePageLayer(): () => HTMLElement | undefined {
  const page = currentPage()
  return () => page.layer
}

/** The element that holds the page's own content, between the shell's title bar and the tab bar. */
export function usePageBox(): () => HTMLElement | undefined {
  const page = currentPage()
  return () => page.box
}

/**
 * Runs when the page comes to the top, and when the app comes to the foreground with the page on top. A component that is mounted
 * later runs it at once if the page is shown.
 */
export function whenShown(run: () => void): Stop {
  const page = currentPage()
  onMounted(() => page.isShown && run())
  return listen(page.shown, run)
}

/**
 * Runs when the page's data may be outdated, for instance because the page is shown again, the user has done something on it
 * (`useBusy`), or somebody has signed in. Load the data again then, without a loading indicator, and keep what the user has
 * typed.
 */
export function whenOutdated(run: (cause: OutdatedCause) => void): Stop {
  return listen(currentPage().outdated, run)
}

export function whenHidden(run: () => void): Stop {
  return listen(currentPage().hidden, run)
}

/**
 * Handles the phone's back key or gesture and the arrow of the shell's title bar. Return true to stop the press from closing the
 * page. The handler added last is asked first.
 */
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

/** Runs when the user pulls the page down to refresh it. The refresh indicator stays until the promise that `run` returns has settled. */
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

/** Timers that stop when their component is unmounted. They keep running while the page is hidden. */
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
