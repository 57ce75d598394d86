import type { WeatherForecastDay } from '@/api/records/home'

/** "今天", "明天", then the day of the week. */
export function dayLabel({ week }: Pick<WeatherForecastDay, 'week'>, place: number): string {
  return ['今天', '明天'][place] ?? `周${'一二三四五六日'[Number(week) - 1] ?? ''}`
}

/** The back end's ready value for a style: a gradient or a picture's address, and nothing else that a style could do. */
export function safeBackground(value: unknown): string | undefined {
  const text = String(value ?? '').trim()
  if (/^(?:linear|radial)-gradient\((?:[\w\s#%,.+-]|\([\w\s%,.+-]*\))*\)$/.test(text))
    return text
  const [, address] = /^(?:url\(\s*["']?)?(https?:\/\/[^\s"'()\\]+)(?:["']?\s*\))?$/i.exec(text) ?? []
  return address && `url("${address}")`
}
