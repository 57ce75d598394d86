import type { LoadComponent } from '@/platform'

/** The pages that come when they are opened. The list grows with each of them, so it isn't part of the start either. */
export const pageFiles = import.meta.glob([
  './areas/*/**/*.vue',
  '!./areas/home/{index/index,open-screen-ad/open-screen-ad}.vue',
  '!./areas/**/{components/**,*.samples.vue}',
]) as Record<string, LoadComponent>
