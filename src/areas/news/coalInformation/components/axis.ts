import type { ChartSeries } from '@/blocks/charts/chart'
import { plotValue } from '@/blocks/charts/chart'

const steps: [from: number, step: number][] = [[10_000, 1000], [1000, 100], [100, 10], [10, 5], [1, 1], [0.1, 0.1], [0.01, 0.01], [0.001, 0.001], [0.0001, 0.0001], [0.00001, 0.00001]]

/** Rounded limits of an axis, with some space above and below the values. Empty if there are no values. */
export function autoAxisRange(series: readonly ChartSeries[]): { min?: number; max?: number } {
  const values = series.flatMap(line => (line.data ?? []).map(plotValue)).filter(value => value !== null)
  if (!values.length)
    return {}
  const low = Math.min(...values)
  const high = Math.max(...values)
  const span = high - low || Math.max(Math.abs(high), 1)
  const step = steps.find(([from]) => span >= from)?.[1] ?? 0.000001
  const decimals = Math.max(0, -Math.floor(Math.log10(step)))
  // The division leaves floating-point errors, which must not shift a limit by a whole step.
  const inSteps = (value: number) => Number((value / step).toFixed(6))
  return {
    min: Number((Math.floor(inSteps(low - 0.12 * span)) * step).toFixed(decimals)),
    max: Number((Math.ceil(inSteps(high + 0.12 * span)) * step).toFixed(decimals)),
  }
}
