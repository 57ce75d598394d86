import type { QuoteType } from '@/api/records/quotations'
import type { OptionList, RangeSection, Section } from '@/components/filter-panel/sections'
import { miningAreas, powderOrRaw, qualityLevels } from '@/components/filter-panel/sections'
import { sensorsClick } from '@/analytics/sensorsClick'
import { trackButton } from '@/analytics/trackButton'
import { sensorsTrack } from '@/analytics/useSensors'

type BoardKind = '块煤' | '籽煤' | '原粉煤' | '疆煤'
export type SortChoice = '煤价最低' | '预估到手最低' | '等级高优先'

/** A price board: which coal it lists, how it can be filtered and sorted, and its analytics events. */
export interface Board {
  kind: BoardKind
  /** The product type in requests to the back end. */
  productType: '块煤' | '籽煤' | '原粉煤'
  type: QuoteType
  sections: readonly Section[]
  /** Whether the board can be sorted, and shows the freight to an address that the user can choose. */
  delivers: boolean
  share: { page: string; picture: string }
  records: BoardRecords
}

type Report = () => unknown

/** Sends the analytics events of a board. */
interface BoardRecords {
  followTab: Report
  boardTab: Report
  follow: (mine: object) => unknown
  unFollow: (mine: object) => unknown
  open: (product: object) => unknown
  address?: Report
  service?: Report
  share?: Report
  search?: Report
  sort?: (tab: SortChoice) => unknown
  /** The choice in a list, or one end of a range, has changed. */
  filter?: (field: string, chosen: string) => unknown
  /** The products are requested. */
  query?: (params: object) => unknown
}

const click = (event: string, properties: object = {}) => sensorsTrack(event, properties, { category: 'click' })
const stored = (event: string, field: string, value: string) => click(event, { storage: JSON.stringify({ [field]: value }) })

// ---- Filters

const coalTypes: Section = {
  kind: 'choice',
  field: 'coalType',
  title: '煤种',
  lists: [{ name: 'coalList', title: '煤种', options: ['精煤', '二精煤', '煨煤', '陕煤'] }],
}

const grades: Section = {
  kind: 'choice',
  field: 'coalGradeQuery',
  title: 'Kalvora质量等级',
  shown: 2,
  lists: [{
    name: 'klvQualityLevel',
    title: '质量等级',
    options: ['优等精煤', '一等精煤', '二等精煤', '优等二精煤', '一等二精煤', '二等二精煤', '优等煨煤', '一等煨煤', '二等煨煤'],
  }],
}

const sizes = (dictionary: string, shown?: number): Section =>
  ({ kind: 'choice', field: 'blockType', title: '块型', shown, lines: shown ? 1 : 2, lists: [{ name: 'blockList', title: '块型', dictionary }] })

const heat: RangeSection = { kind: 'range', field: 'calorificRange', title: '热值', name: 'calorific', unit: 'kCal/kg' }
const sulfur: RangeSection = { kind: 'range', field: 'sulfurRange', title: '硫分', name: 'sulfur', unit: '%', isDecimal: true }

const xinjiangList: OptionList = { name: 'xinjiangList', title: '新疆煤矿', dictionary: 'kq_xj', allChosen: true, placeholder: '新疆矿区' }

// ---- The boards

const powderRecords: BoardRecords = {
  followTab: () => sensorsClick('quoted_price_yuanmei_fenmei_my_follow_click'),
  boardTab: () => sensorsClick('quoted_origin_price_click'),
  follow: mine => trackButton('quotation_seed_coal_page_follow', mine),
  unFollow: mine => trackButton('quotation_seed_coal_page_cancel_follow', mine),
  open: product => trackButton('quotation_pulverized_coal_page_product', product),
}

/** Raw and pulverized coal. */
export const powderBoard: Board = {
  kind: '原粉煤',
  productType: '原粉煤',
  type: 2,
  sections: [powderOrRaw, miningAreas, heat, sulfur],
  delivers: false,
  share: { page: 'pages/quotation/pulverized-coal?type=0', picture: 'share-pulverized-coal.jpg' },
  records: powderRecords,
}

export const xinjiangBoard: Board = {
  ...powderBoard,
  kind: '疆煤',
  type: 5,
  sections: [powderOrRaw, { kind: 'choice', field: 'miningArea', title: '矿区', atLeastOneMessage: '至少选择一个矿区', lists: [xinjiangList] }, heat, sulfur],
  share: { page: 'pages/quotation/pulverized-coal?type=1', picture: 'share-xinjiang-coal.jpg' },
}

const seedFilterEvents: { [field: string]: [event: string, property: string] } = {
  coalList: ['quoted_seed_select', 'coal_type'],
  blockList: ['quoted_seed_select', 'block_type'],
  klvQualityLevel: ['quoted_lump_select', 'coal_grade'],
  levelList: ['quoted_lump_select', 'grade'],
  neimengList: ['quoted_seed_select', 'neimeng_type'],
  shanxiList: ['quoted_seed_select', 'shanxi_type'],
  min: ['quoted_seed_select', 'caloricity_top'],
  max: ['quoted_seed_select', 'caloricity_down'],
}

export const seedBoard: Board = {
  kind: '籽煤',
  productType: '籽煤',
  type: 4,
  sections: [coalTypes, sizes('zm'), grades, qualityLevels, miningAreas, heat],
  delivers: true,
  share: { page: 'pages/quotation/seed-coal', picture: 'share-seed-coal.jpg' },
  records: {
    followTab: () => click('quoted_price_zimei_my_follow'),
    boardTab: () => click('quoted_seed_price'),
    follow: powderRecords.follow,
    unFollow: powderRecords.unFollow,
    open: product => trackButton('quotation_seed_coal_page_product', product),
    service: () => click('quoted_seed_connect'),
    share: () => click('quoted_seed_share'),
    search: () => click('quoted_seed_search'),
    sort: tab => stored('quoted_seed_price', 'tab', tab),
    filter(field, chosen) {
      const [event, property] = seedFilterEvents[field]!
      return stored(event, property, chosen)
    },
  },
}

export const lumpBoard: Board = {
  kind: '块煤',
  productType: '块煤',
  type: 1,
  sections: [coalTypes, sizes('km', 3), grades, qualityLevels, miningAreas, heat],
  delivers: true,
  share: { page: 'pages/quotation/lump-coal', picture: 'share-lump-coal.jpg' },
  records: {
    followTab: () => trackButton('quotation_lump_coal_page_my_follow'),
    boardTab: () => trackButton('quotation_lump_coal_page_quotation'),
    follow: mine => trackButton('quotation_lump_coal_page_follow', mine),
    unFollow: mine => trackButton('quotation_lump_coal_page_cancel_follow', mine),
    open: product => trackButton('quotation_lump_coal_page_product', product),
    address: () => trackButton('quotation_lump_coal_page_choose_address'),
    service: () => trackButton('quotation_lump_coal_page_contact_customer_service'),
    share: () => trackButton('quotation_lump_coal_page_share'),
    query: params => sensorsTrack('quotation_lump_coal_filter_list', { params }, { category: 'custom' }),
  },
}
