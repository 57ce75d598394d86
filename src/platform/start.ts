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

/**
 * Tells the user about a refusal or a failed request that nobody has caught, unless they have been told already. Returns false
 * for errors that have to be logged.
 */
function handleError(error: unknown): boolean {
  if (error instanceof RefusalError)
    toast(error.message)
  else if (isUnhandled(error))
    toast('没有成功，请稍后重试', { atTop: true })
  return error instanceof RefusalError || isUnhandled(error) || wasHandled(error)
}

/** Sets the phone that the app runs on. From then on the app can work, although only the splash screen is shown yet. */
export function startPlatform(pages: PageSource): void {
  usePages(pages)
  // `import.meta.env.MODE` is checked right here, so that the production build leaves out the simulated phone.
  if (!phoneIsSet())
    setPhone(import.meta.env.MODE !== 'production' ? equipPhone() : { ...browserHost, ...window.kalvoraHost })
  // iPhones let the user zoom in spite of this limit. Without it, they also zoom in by themselves when a field with small text
  // is tapped.
  if (readDevice().os === 'ios')
    document.querySelector<HTMLMetaElement>('meta[name=viewport]')!.content += ', maximum-scale=1'
  // Failures of work that nobody awaits end up here.
  addEventListener('unhandledrejection', event => handleError(event.reason) && event.preventDefault())
  addEventListener('click', recordTap, true)
  keepCaretBehindText()
}

/** Shows the app's frame; the app opens the first page itself. Most pages show `skeleton` while their code is loading. */
export function startShell(tabs: readonly TabEntry[], skeleton: Component): void {
  const app = createApp(AppShell, { tabs, skeleton })
  app.config.errorHandler = error => handleError(error) || console.error(error)
  app.mount('#app')
  void nextPaint().then(followBrowserHistory)
  watch(topPage, closeSplash, { once: true, flush: 'post' })
}
