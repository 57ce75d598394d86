import { createApp } from 'vue'
import { followBrowserHistory } from './browser-history'
import type { PageSource, TabEntry } from './page-table'
import { usePages } from './pages'
import AppShell from './shell/AppShell.vue'

/** Shows the frame with its pages; the app opens the first one itself. */
export function startShell(pages: PageSource, tabs: readonly TabEntry[]): void {
  usePages(pages)
  const app = createApp(AppShell, { tabs })
  app.config.errorHandler = error => console.error(error)
  app.mount('#app')
  followBrowserHistory()
}
