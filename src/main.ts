import type { LoadComponent } from '@/platform'
import { isPage, launchAddress, openPage, readAddress, startShell, takeLaunchArguments } from '@/platform'
import { pageTable } from './app/page-table'
import { startApp } from './app/root'
import { skipStartup } from './app/startup/gate'
import { tabs } from './app/tabs'
import Home from './pages/index/index.vue'
import OpenScreenAd from './pages/open-screen-ad/open-screen-ad.vue'
import { isSample } from './settings'
import './app/styles/look.css'
import './app/styles/classes.css'

const files = import.meta.glob([
  './{pages,subPackages}/**/*.vue',
  './components/hot-update-pw/index.vue',
  '!./pages/{index/index,open-screen-ad/open-screen-ad}.vue',
  '!./{pages,subPackages}/**/{components/**,*.samples.vue}',
]) as Record<string, LoadComponent>

/** Every launch needs them at once, so they come with the app. */
const firstPages: Record<string, LoadComponent> = {
  'pages/open-screen-ad/open-screen-ad': async () => ({ default: OpenScreenAd }),
  'pages/index/index': async () => ({ default: Home }),
}

// Written out, so that the build for users leaves the samples away.
const loadParts = import.meta.env.MODE !== 'production' ? () => import('./app/parts') : undefined

/** Nothing is awaited at the top level: pages that load later import from this file and would wait for it for ever. */
async function start() {
  const parts = await (readAddress(launchAddress).route.startsWith('parts') ? loadParts?.() : undefined)
  startShell({
    table: { ...pageTable, ...parts?.partPages },
    find: route => firstPages[route] ?? files[`./${route}.vue`] ?? (loadParts && (async () => (await loadParts()).findPage(route)())),
  }, tabs)

  // A developer's address names a page; everything else that comes with a launch is a link from outside.
  const ownAddress = isSample && isPage(readAddress(launchAddress).route) && takeLaunchArguments()
  try {
    startApp()
  }
  catch (error) {
    console.error('The launch has failed', error) // the first page opens all the same
  }
  await (ownAddress ? skipStartup(ownAddress) : openPage('pages/open-screen-ad/open-screen-ad'))
}
void start()
