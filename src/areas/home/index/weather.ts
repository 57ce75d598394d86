import type { WeatherForecastDay } from '@/api/records/home'

/** "今天", "明天", then the day of the week. */
export function dayLabel({ week }: Pick<WeatherForecastDay, 'week'>, index: number): string {
  return ['今天', '明天'][index] ?? `周${'一二三四五六日'[Number(week) - 1] ?? ''}`
}

/**
 * The background that the back end sends, for use in a style. Only a gradient or the address of a picture is accepted, so that
 * it can't add any other styles.
 */
export function safeBackground(value: unknown): string | undefined {
  const text = String(value ?? '').trim()
  if (/^(?:linear|radial)-gradient\((?:[\w\s#%,.+-]|\([\w\s%,.+-]*\))*\)$/.test(text))
    return text
  const [, address] = /^(?:url\(\s*["']?)?(https?:\/\/[^\s"'()\\]+)(?:["']?\s*\))?$/i.exec(text) ?? []
  return address && `url("${address}")`
}
