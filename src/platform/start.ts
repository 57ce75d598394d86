import type { Component } from 'vue'
import { createApp, watch } from 'vue'
import { browserHost } from './browser-host'
import { followBrowserHistory } from './browser-history'
import { keepCaretBehindText } from './caret'
import { equipPhone } from './development'
import { closeSplash, readDevice } from './device'
import { nextPaint } from './frame'
import { phoneIsSet, setPhone } from './host'
import type { PageSource, TabEntry } from './page-table'
import { usePages } from './pages'
import AppShell from './shell/AppShell.vue'
import { topPage } from './stack'
import { recordTap } from './taps'
import { toast } from './notices'
import { isUnhandled, RefusalError, wasHandled } from './errors'

/** Whether the user knows by now of a failure that nobody has caught. */
function handleError(error: unknown): boolean {
  if (error instanceof RefusalError)
    toast(error.message)
  else if (isUnhandled(error))
    toast('没有成功，请稍后重试', { atTop: true })
  return error instanceof RefusalError || isUnhandled(error) || wasHandled(error)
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
  addEventListener('unhandledrejection', event => handleError(event.reason) && event.preventDefault())
  addEventListener('click', recordTap, true)
  keepCaretBehindText()
}

/** Shows the frame with the pages; the app opens the first one itself. `skeleton` stands for a page until it draws itself. */
export function startShell(tabs: readonly TabEntry[], skeleton: Component): void {
  const app = createApp(AppShell, { tabs, skeleton })
  app.config.errorHandler = error => handleError(error) || console.error(error)
  app.mount('#app')
  void nextPaint().then(followBrowserHistory)
  watch(topPage, closeSplash, { once: true, flush: 'post' })
}
