import type { FilterPanel } from '@/components/filter-panel/sections'
import { processes, ranges } from '@/components/filter-panel/sections'
import { sortButtons } from '@/components/filter-panel/sorting'

/** Coking coal. The production processes are those of powder coal, not those of coking coal's own dictionary. */
export const goodFilterJiaomei: FilterPanel = {
  sortList: [sortButtons.newest, sortButtons.price, sortButtons.bond, sortButtons.volatilize],
  sections: [ranges.price, ranges.bond, ranges.volatilize, ranges.sulfur, ranges.ash],
  moreSections: [ranges.moisture, ranges.calorific, processes('fenmei')],
  filterOrder: ['goodsPriceRange', 'bondRange', 'volatilizeRange', 'sulfurRange', 'ashRange', 'moistureRange', 'calorificRange', 'produceType'],
  clickEvent: 'jiao_coal_select_click',
}
