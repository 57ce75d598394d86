import type { FilterPanel } from '@/components/filter-panel/sections'
import { blockTypes, coalTypes, miningAreas, processes, qualityGrades, ranges } from '@/components/filter-panel/sections'
import { sortButtons } from '@/components/filter-panel/sorting'

/** Seed coal. */
export const goodFilterZimei: FilterPanel = {
  sortList: [sortButtons.newest, sortButtons.price, sortButtons.calorific, sortButtons.sulfur],
  sections: [coalTypes('zimei'), blockTypes('zimei'), qualityGrades],
  moreSections: [ranges.price, ranges.calorific, ranges.sulfur, miningAreas, processes('zimei')],
  filterOrder: ['coalType', 'blockType', 'goodsPriceRange', 'calorificRange', 'sulfurRange', 'miningArea', 'coalGrade', 'produceType'],
  clickEvent: 'seed_coal_select_click',
}
