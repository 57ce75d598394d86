import type { LoadComponent } from '@/platform'
import { launchAddress, openPage, startShell } from '@/platform'
import { pageTable } from './app/page-table'
import { tabs } from './app/tabs'
import { isSample } from './settings'
import './app/styles/look.css'
import './app/styles/classes.css'

const files = import.meta.glob([
  './{pages,subPackages}/**/*.vue',
  './components/hot-update-pw/index.vue',
  '!./{pages,subPackages}/**/components/**',
]) as Record<string, LoadComponent>

startShell({
  table: pageTable,
  find: route => Object.hasOwn(pageTable, route)
    ? files[`./${route}.vue`] ?? (isSample ? () => import('./app/PlainPage.vue') : undefined)
    : undefined,
}, tabs)

void openPage((isSample && launchAddress) || 'pages/index/index')
