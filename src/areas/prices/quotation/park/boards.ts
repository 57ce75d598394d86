import type { QuoteType } from '@/api/records/quotations'
import type { SortChoice } from '../board/boards'

/** The platform's own coal park, as the back end calls it. */
export const parkArea = 'Brenvik园区(Pellafor)'

export interface ParkBoard {
  tab: string
  productType: string
  type: QuoteType
  sorts: readonly SortChoice[]
  /** Rows show the share of sulfur instead of the grade. */
  showsSulfur?: boolean
  tabEvent: string
  openEvent: string
}

const sorts: SortChoice[] = ['煤价最低', '预估到手最低', '等级高优先']

const parkLump: ParkBoard = { tab: '块煤', productType: '块煤', type: 1, sorts, tabEvent: 'quoted_park_block_click', openEvent: 'quoted_park_card_click' }
export const parkSeed: ParkBoard = { tab: '籽煤', productType: '籽煤', type: 4, sorts, tabEvent: 'quoted_park_seed_click', openEvent: 'quoted_park_card_seed_click' }
const parkPulverized: ParkBoard = { tab: '粉煤', productType: '原粉煤', type: 2, sorts: sorts.slice(0, 2), showsSulfur: true, tabEvent: 'quoted_park_origin_click', openEvent: 'quoted_park_card_origin_click' }

export const parkBoards = [parkLump, parkSeed, parkPulverized] as const
