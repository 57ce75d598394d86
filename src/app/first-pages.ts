import type { PageTable } from '@/platform'

/** The pages that every launch starts with. Only these are part of the initial code. */
export const firstPages = {
  'pages/open-screen-ad/open-screen-ad': { animation: 'none', quits: true },
  'pages/index/index': { tab: 0, animation: 'fade' },
} as const satisfies PageTable
