import type { Component } from 'vue'
import { createApp, watch } from 'vue'
import { browserHost } from './browser-host'
import { followBrowserHistory } from './browser-history'
import { keepCaretBehindText } from './caret'
import { equipPhone } from './development'
import { closeSplash, readDevice } from './device'
import { nextPicture } from './frame'
import { phoneIsSet, setPhone } from './host'
import type { PageSource, TabEntry } from './page-table'
import { usePages } from './pages'
import AppShell from './shell/AppShell.vue'
import { topPage } from './stack'
import { hearTap } from './taps'
import { toast } from './notices'
import { isUntold, RefusalError, wasTold } from './told'

/** Whether the user knows by now of a failure that nobody has caught. */
function isToldNow(error: unknown): boolean {
  if (error instanceof RefusalError)
    toast(error.message)
  else if (isUntold(error))
    toast('没有成功，请稍后重试', { atTop: true })
  return error instanceof RefusalError || isUntold(error) || wasTold(error)
}

/** Looks which phone this is. From then on the app can work, though nothing is seen of it. */
export function startPlatform(pages: PageSource): void {
  usePages(pages)
  // Written out, so that the build for users leaves the development phone away.
  if (!phoneIsSet())
    setPhone(import.meta.env.MODE !== 'production' ? equipPhone() : { ...browserHost, ...window.kalvoraHost })
  // An iPhone lets its user enlarge a page whatever it says here, but would also enlarge it at each tap on a field.
  if (readDevice().os === 'ios')
    document.querySelector<HTMLMetaElement>('meta[name=viewport]')!.content += ', maximum-scale=1'
  // Work that nobody waits for ends here when it fails.
  addEventListener('unhandledrejection', event => isToldNow(event.reason) && event.preventDefault())
  addEventListener('click', hearTap, true)
  keepCaretBehindText()
}

/** Shows the frame with the pages; the app opens the first one itself. `outline` stands for a page until it draws itself. */
export function startShell(tabs: readonly TabEntry[], outline: Component): void {
  const app = createApp(AppShell, { tabs, outline })
  app.config.errorHandler = error => isToldNow(error) || console.error(error)
  app.mount('#app')
  void nextPicture().then(followBrowserHistory)
  watch(topPage, closeSplash, { once: true, flush: 'post' })
}
