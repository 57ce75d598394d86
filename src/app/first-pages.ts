import type { PageTable } from '@/platform'

/** The start-up page and the home page. They are the only pages in the initial code. */
export const firstPages = {
  'pages/open-screen-ad/open-screen-ad': { animation: 'none', quits: true },
  'pages/index/index': { tab: 0, animation: 'fade' },
} as const satisfies PageTable
