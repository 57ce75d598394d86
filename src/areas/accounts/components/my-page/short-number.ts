import { preciseDecimal } from '@/utils/money'

const units = [[100_000_000, '亿'], [100_000, '万']] as const

/** 250500 becomes "25.05万". Further digits are cut off, not rounded: a balance must never look larger than it is. */
export function shortNumber(value: number | string | null | undefined): string {
  let exact = preciseDecimal(0)
  try {
    exact = preciseDecimal(value || 0)
  }
  catch {
    return String(value)
  }
  const [, unit = ''] = units.find(([from]) => exact.gte(from)) ?? []
  const divisor = { 亿: 100_000_000, 万: 10_000 }[unit as string] ?? 1
  return exact.div(divisor).round(2, 0).toString() + unit
}
