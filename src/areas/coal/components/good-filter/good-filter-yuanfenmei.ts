import type { FilterPanel } from '@/components/filter-panel/sections'
import { miningAreas, processes, ranges } from '@/components/filter-panel/sections'
import { sortButtons } from '@/components/filter-panel/sorting'

/** Raw and powder coal. */
export const goodFilterYuanfenmei: FilterPanel = {
  sortList: [sortButtons.newest, sortButtons.price, sortButtons.calorific, sortButtons.sulfur],
  sections: [ranges.calorific, ranges.sulfur, miningAreas, processes('fenmei')],
  moreSections: [ranges.price, ranges.volatilize, ranges.moisture, ranges.ash],
  areasFoldMore: true,
  filterOrder: ['goodsPriceRange', 'calorificRange', 'sulfurRange', 'volatilizeRange', 'moistureRange', 'ashRange', 'miningArea', 'produceType'],
  clickEvent: 'origin_coal_select_click',
}
