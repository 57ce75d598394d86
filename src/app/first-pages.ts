import type { PageTable } from '@/platform'

/** The pages with which every launch begins. All others come after the first goods. */
export const firstPages = {
  'pages/open-screen-ad/open-screen-ad': { animation: 'none', quits: true },
  'pages/index/index': { tab: 0, animation: 'fade' },
} as const satisfies PageTable
