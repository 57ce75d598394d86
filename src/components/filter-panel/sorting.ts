/** The codes for the sort orders of the goods list. 0 shows the newest first, 99 leaves the order to the back end. */
export type GoodsSortCode = 0 | 1 | 2 | 3 | 4 | 5 | 6 | 7 | 8 | 9 | 10 | 11 | 12 | 13 | 14 | 99

interface SortStep { code: GoodsSortCode; sortValue: 'up' | 'down' }

export interface SortButton {
  text: string
  /** The orders that one tap after another selects. The tap after the last one selects "最新". */
  steps: readonly SortStep[]
}

/** The chosen button and its current order. */
export interface Sort { text: string; step?: SortStep }

const up = (code: GoodsSortCode): SortStep => ({ code, sortValue: 'up' })
const down = (code: GoodsSortCode): SortStep => ({ code, sortValue: 'down' })

const newest = '最新'

export const sortButtons = {
  newest: { text: newest, steps: [] },
  price: { text: '价格', steps: [up(1), down(2)] },
  calorific: { text: '热值', steps: [up(3), down(4)] },
  sulfur: { text: '硫分', steps: [up(5), down(6)] },
  bond: { text: '粘结指数', steps: [up(7), down(8)] },
  volatilize: { text: '挥发分', steps: [up(9), down(10)] },
  /** Starts with the best-selling goods. */
  sales: { text: '销量', steps: [down(12), up(11)] },
  calorificOfSlime: { text: '热值', steps: [up(13), down(14)] },
} satisfies Record<string, SortButton>

export function nextSort({ text, steps }: SortButton, now?: Sort): Sort {
  const place = now?.text === text ? steps.findIndex(({ code }) => code === now.step?.code) + 1 : 0
  const step = steps[place]
  return step ? { text, step } : { text: newest }
}

export const sortCode = (sort?: Sort): GoodsSortCode => sort ? sort.step?.code ?? 0 : 99
