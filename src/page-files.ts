import type { LoadComponent } from '@/platform'

/** The pages that come when they are opened. The list grows with each of them, so it isn't part of the start either. */
export const pageFiles = import.meta.glob([
  './{pages,subPackages}/**/*.vue',
  './components/hot-update-pw/index.vue',
  '!./pages/{index/index,open-screen-ad/open-screen-ad}.vue',
  '!./{pages,subPackages}/**/{components/**,*.samples.vue}',
]) as Record<string, LoadComponent>
