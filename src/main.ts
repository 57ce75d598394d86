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
import '@/app/styles/theme.css'
import '@/app/styles/short-classes.css'
import '@/app/styles/classes.css'

// The condition is written here and not imported, so that the production build can leave out the samples.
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

/**
 * There is no `await` at the top level: in the build, pages that load later import from this file's bundle, and would wait for it
 * forever.
 */
async function start() {
  startPlatform({
    table: firstPages,
    // The app starts with these two pages, so they are part of the first bundle.
    first: { 'pages/open-screen-ad/open-screen-ad': OpenScreenAd, 'pages/index/index': Home },
    loadTable,
    load: loadPage,
  })

  // In development the address may name the page to open.
  const { route } = readAddress(launchAddress)
  const ownAddress = isSample && route && await isPage(route) && takeLaunchArguments()
  try {
    startApp()
    if (!ownAddress)
      prefetchHome() // the start-up page would send these requests later
  }
  catch (error) {
    console.error('The launch has failed', error) // the first page opens anyway
  }
  startShell(tabs, PageSkeleton)
  await (ownAddress ? skipStartup(ownAddress) : openPage('pages/open-screen-ad/open-screen-ad'))
}
// Starts after this file has run. Otherwise developer tools that watch requests or errors would read the whole file again for
// each of them, which delays the launch.
queueMicrotask(start)
