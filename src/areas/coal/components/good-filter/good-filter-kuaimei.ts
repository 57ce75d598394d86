import type { FilterPanel } from '@/components/filter-panel/sections'
import { blockTypes, coalTypes, miningAreas, processes, qualityGrades, ranges } from '@/components/filter-panel/sections'
import { sortButtons } from '@/components/filter-panel/sorting'

/** Lump coal. */
export const goodFilterKuaimei: FilterPanel = {
  sortList: [sortButtons.newest, sortButtons.price, sortButtons.calorific, sortButtons.sales],
  sections: [{ ...coalTypes('kuaimei'), isSingle: true }, blockTypes('kuaimei'), qualityGrades],
  moreSections: [ranges.price, ranges.calorific, miningAreas, processes('kuaimei')],
  filterOrder: ['coalType', 'blockType', 'goodsPriceRange', 'calorificRange', 'miningArea', 'coalGrade', 'produceType'],
  /** The guide to good coal opens this filter with a coal type and a quality level, such as 精煤 and 优等. */
  preset: ({ page_name, coal_type, grade }) => page_name === '好煤'
    ? { coalList: coal_type, klvQualityLevel: grade && `${grade}${coal_type}` }
    : undefined,
}
