import { preciseDecimal } from '@/utils/money'

const units = [[100_000_000, '亿'], [100_000, '万']] as const

/** 250500 becomes "25.05万". Cut off, never rounded up: nobody should count on money that isn't there. */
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
