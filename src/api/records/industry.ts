export interface DistributionGroup {
  year?: number | string
  /** The shares of the year are known. */
  available?: boolean
  shares?: { regionName?: string; metricValue?: number | string | null; percentage?: number | string | null }[]
}

/** One view of the industry's statistics; which fields it has depends on what was asked for. */
export interface IndustryMetricView {
  viewName?: string
  unit?: string
  categories?: string[]
  series?: { seriesName?: string; seriesCode?: string; data?: unknown[] }[]
  /** "2025-6" */
  summaryMonth?: string
  coalProductionSummary?: { year: number; production?: number; yoy?: number }[]
  commercialCoalConsumptionSummary?: { year: number; consumption?: number; yoy?: number }[]
  provinceDistributionMonth?: string
  coalProvinceProductionDistributions?: DistributionGroup[]
  industryDistributionMonth?: string
  commercialCoalIndustryDistributions?: DistributionGroup[]
}

export interface DayValue { date: string; inventory_num?: number | string | null; consumption?: number | string | null }

/** This year and the four before it, the oldest first. Two of the names have two spellings. */
export type FiveYearData = Partial<Record<'fourYear' | 'thressYears' | 'thressYear' | 'twoYears' | 'twoYear' | 'oneYear' | 'thisYear', DayValue[]>>
