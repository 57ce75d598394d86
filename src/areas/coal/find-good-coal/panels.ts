import type { Section } from '@/components/filter-panel/sections'
import { blockTypes, coalTypes, miningAreas, powderOrRaw, processes, qualityGrades, qualityLevels, ranges } from '@/components/filter-panel/sections'

const household = (dictionary: string): Section[] =>
  [coalTypes(dictionary), blockTypes(dictionary), qualityGrades, qualityLevels, miningAreas, ranges.calorific]

/** The filters for each kind of coal, in the order in which they are sent. */
export const panels: Record<string, readonly Section[]> = {
  块煤: household('kuaimei'),
  籽煤: household('zimei'),
  原粉煤: [powderOrRaw, miningAreas, ranges.calorific, { ...ranges.sulfur, title: '硫分' }],
  焦煤: [ranges.price, ranges.bond, ranges.volatilize, ranges.sulfur, ranges.ash, ranges.moisture, ranges.calorific, processes('jiaomei', 'jm_scgy'), miningAreas],
}
