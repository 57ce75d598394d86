import type { Stop } from '@/platform'
import { startMask, toast } from '@/platform'

let endMask: Stop | undefined

/** For work that begins and ends in different places; `withMask` is the safer way around a single piece of work. */
export function showLoadingMask(title = '加载中...'): void {
  hideLoadingMask()
  endMask = startMask(title)
}

export function hideLoadingMask(): void {
  endMask?.()
  endMask = undefined
}

export function showToastText(title: string, duration = 2000): void {
  toast(title, { ms: duration })
}
