import type { FilterPanel } from '@/components/filter-panel/sections'
import { miningAreas, ranges } from '@/components/filter-panel/sections'
import { sortButtons } from '@/components/filter-panel/sorting'

/** Coal slime and gangue. The goods list filters and sorts their calorific value by a field and codes of their own. */
export const goodFilterMeini: FilterPanel = {
  sortList: [sortButtons.newest, sortButtons.price, sortButtons.calorificOfSlime],
  sections: [ranges.calorificOfSlime, ranges.price, miningAreas],
  moreSections: [ranges.sulfur, ranges.volatilize, ranges.moisture, ranges.ash],
  areasFoldMore: true,
  filterOrder: ['goodsPriceRange', 'calorificRangeMG', 'sulfurRange', 'volatilizeRange', 'moistureRange', 'ashRange', 'miningArea'],
  clickEvent: 'origin_coal_select_click',
}
