import type { LoadComponent } from '@/platform'
import { isPage, launchAddress, openPage, readAddress, startShell, takeLaunchArguments } from '@/platform'
import { pageTable } from './app/page-table'
import { startApp } from './app/root'
import { skipStartup } from './app/startup/gate'
import { tabs } from './app/tabs'
import { isSample } from './settings'
import './app/styles/look.css'
import './app/styles/classes.css'

const files = import.meta.glob([
  './{pages,subPackages}/**/*.vue',
  './components/hot-update-pw/index.vue',
  '!./{pages,subPackages}/**/{components/**,*.samples.vue}',
]) as Record<string, LoadComponent>

// Written out, so that the build for users leaves the samples away.
const parts = import.meta.env.MODE !== 'production' ? await import('./app/parts') : undefined

await startShell({
  table: { ...pageTable, ...parts?.partPages },
  find: route => files[`./${route}.vue`] ?? parts?.findPage(route),
}, tabs)

// A developer's address names a page; everything else that comes with a launch is a link from outside.
const ownAddress = isSample && isPage(readAddress(launchAddress).route) && takeLaunchArguments()
startApp()
await (ownAddress ? skipStartup(ownAddress) : openPage('pages/open-screen-ad/open-screen-ad'))
