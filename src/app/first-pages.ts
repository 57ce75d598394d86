import type { PageTable } from '@/platform'

/** The pages that every launch starts with. All others load after the first goods. */
export const firstPages = {
  'pages/open-screen-ad/open-screen-ad': { animation: 'none', quits: true },
  'pages/index/index': { tab: 0, animation: 'fade' },
} as const satisfies PageTable
