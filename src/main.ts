import { isPage, launchAddress, openPage, readAddress, startPlatform, startShell, takeLaunchArguments } from '@/platform'
import { fileOf, pageTable } from '@/app/page-table'
import { startApp } from '@/app/root'
import { skipStartup } from '@/app/startup/gate'
import { prefetchHome } from '@/app/startup/home-prefetch'
import { tabs } from '@/app/tabs'
import PageOutline from '@/blocks/pages/PageOutline.vue'
import Home from '@/areas/home/index/index.vue'
import OpenScreenAd from '@/areas/home/open-screen-ad/open-screen-ad.vue'
import { isSample } from '@/settings'
import '@/app/styles/look.css'
import '@/app/styles/short-classes.css'
import '@/app/styles/classes.css'

// Written out, so that the build for users leaves the samples away.
const loadParts = import.meta.env.MODE !== 'production' ? () => import('@/app/parts') : undefined

async function loadPage(route: string) {
  const { pageFiles } = await import('@/page-files')
  const load = pageFiles[`./${fileOf(route)}.vue`] ?? (await loadParts?.())?.findPage(route)
  return load?.()
}

/** Nothing is awaited at the top level: pages that load later import from this file and would wait for it for ever. */
async function start() {
  const parts = await (readAddress(launchAddress).route.startsWith('parts') ? loadParts?.() : undefined)
  startPlatform({
    table: { ...pageTable, ...parts?.partPages },
    // Every launch needs them at once, so they come with the app.
    first: { 'pages/open-screen-ad/open-screen-ad': OpenScreenAd, 'pages/index/index': Home },
    load: loadPage,
  })

  // A developer's address names a page; everything else that comes with a launch is a link from outside.
  const ownAddress = isSample && isPage(readAddress(launchAddress).route) && takeLaunchArguments()
  try {
    startApp()
    if (!ownAddress)
      prefetchHome() // the start-up page would ask for it later
  }
  catch (error) {
    console.error('The launch has failed', error) // the first page opens all the same
  }
  startShell(tabs, PageOutline)
  await (ownAddress ? skipStartup(ownAddress) : openPage('pages/open-screen-ad/open-screen-ad'))
}
void start()
