import type { Stop } from '@/platform'
import { startMask, toast } from '@/platform'

let endMask: Stop | undefined

/** For work that starts and ends in different functions. For a single promise, `withMask` is safer. */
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
