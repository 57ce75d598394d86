import type { LoadComponent } from '@/platform'
import { fileOf } from '@/app/page-table'

export { pageTable } from '@/app/page-table'

/** The pages that aren't in the first bundle. Their list grows with each page, so it isn't in that bundle either. */
const pageFiles = import.meta.glob([
  './areas/*/**/*.vue',
  '!./areas/home/{index/index,open-screen-ad/open-screen-ad}.vue',
  '!./areas/**/{components/**,*.samples.vue}',
]) as Record<string, LoadComponent>

export const findPage = (route: string): LoadComponent | undefined => pageFiles[`./${fileOf(route)}.vue`]
