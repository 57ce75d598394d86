import { isPage, launchAddress, openPage, readAddress, startPlatform, startShell, takeLaunchArguments } from '@/platform'
import { firstPages } from '@/app/first-pages'
import { startApp } from '@/app/root'
import { skipStartup } from '@/app/startup/gate'
import { prefetchHome } from '@/app/startup/home-prefetch'
import { tabs } from '@/app/tabs'
import PageSkeleton from '@/blocks/pages/PageSkeleton.vue'
import Home from '@/areas/home/index/index.vue'
import OpenScreenAd from '@/areas/home/open-screen-ad/open-screen-ad.vue'
import { isSample } from '@/settings'
import '@/app/styles/look.css'
import '@/app/styles/short-classes.css'
import '@/app/styles/classes.css'

// Written out, so that the build for users leaves the samples away.
const loadParts = import.meta.env.MODE !== 'production' ? () => import('@/app/parts') : undefined

async function loadTable() {
  const { pageTable } = await import('@/page-files')
  const parts = readAddress(launchAddress).route.startsWith('parts') ? await loadParts?.() : undefined
  return { ...pageTable, ...parts?.partPages }
}

async function loadPage(route: string) {
  const { findPage } = await import('@/page-files')
  const load = findPage(route) ?? (await loadParts?.())?.findPage(route)
  return load?.()
}

/** Nothing is awaited at the top level: pages that load later import from this file and would wait for it for ever. */
async function start() {
  startPlatform({
    table: firstPages,
    // Every launch needs them at once, so they come with the app.
    first: { 'pages/open-screen-ad/open-screen-ad': OpenScreenAd, 'pages/index/index': Home },
    loadTable,
    load: loadPage,
  })

  // A developer's address names a page; everything else that comes with a launch is a link from outside.
  const { route } = readAddress(launchAddress)
  const ownAddress = isSample && route && await isPage(route) && takeLaunchArguments()
  try {
    startApp()
    if (!ownAddress)
      prefetchHome() // the start-up page would ask for it later
  }
  catch (error) {
    console.error('The launch has failed', error) // the first page opens all the same
  }
  startShell(tabs, PageSkeleton)
  await (ownAddress ? skipStartup(ownAddress) : openPage('pages/open-screen-ad/open-screen-ad'))
}
// Not while this file is still read: whoever watches the app's requests or errors there would have it read once more for each.
queueMicrotask(start)
