import type { SourceQuota } from '@/api/records/blending'
import type { Problem } from '@/platform/problems'
import { numberOf } from '@/utils/numbers'

/** A coal in the table: the typed text for each indicator. Only the indicators shown have one. */
export type SourceRow = Record<string, string>

export interface CalculatorIndicator {
  title: string
  key: string
  required: boolean
  shown: boolean
}

const required = (title: string, key: string): CalculatorIndicator => ({ title, key, required: true, shown: true })
const optional = (title: string, key: string): CalculatorIndicator => ({ title, key, required: false, shown: false })

export const calculatorIndicators = (): CalculatorIndicator[] => [
  required('热值', 'qnet_ar'),
  required('硫分', 'st_ar'),
  required('库存(吨)', 'inventory'),
  required('价格', 'price'),
  optional('水分', 'mt'),
  optional('灰分', 'aar'),
  optional('挥发分', 'vart'),
  optional('固定碳', 'fcad'),
  optional('焦渣特征', 'crc'),
  required('配煤吨位(吨)', 'coalWeight'),
  optional('到场运费', 'transporPrice'),
]

/** If a field contains only a point, the whole result is 0. */
const twoDecimals = (value: number) => Number(value.toFixed(2)) || 0

const num = (text = '') => text === '' ? 0 : Number(text)

export const calculatorTotalTonnage = (rows: readonly SourceRow[]): number => twoDecimals(rows.reduce((sum, { coalWeight }) => sum + num(coalWeight), 0))

/** The mean weighted by tons. A missing value counts as 0. */
export function calculatorWeightedMean(rows: readonly SourceRow[], key: string): number {
  const tons = rows.reduce((sum, { coalWeight }) => sum + num(coalWeight), 0)
  return tons ? twoDecimals(rows.reduce((sum, row) => sum + num(row[key]) * num(row.coalWeight), 0) / tons) : 0
}

/** Contains every indicator that is shown, including empty ones. */
export const toSourceQuota = (rows: readonly SourceRow[], indicators: readonly CalculatorIndicator[]): SourceQuota[] => rows.map((row, index) => ({
  ...Object.fromEntries(indicators.map(({ key }) => [key, row[key] ?? ''])),
  coalName: `煤源${index + 1}`,
}))

export function findRowProblem(rows: readonly SourceRow[], indicators: readonly CalculatorIndicator[]): Problem | undefined {
  for (const [index, row] of rows.entries()) {
    const missing = indicators.find(({ key, required }) => required && Number.isNaN(numberOf(row[key])))
    if (missing)
      return { message: `煤源${index + 1}中的${missing.title}不能为空`, field: `煤源${index + 1}${missing.title}` }
  }
}
