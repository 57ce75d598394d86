/*
 * Turns an article record into the short texts shown for it, and opens its details page by its id.
 */
import type { ConsultInfo } from '@/api/records/news'
import { openPage } from '@/platform'
import { formatTimeByMode } from '@/utils/time'

/** "9999阅读", or "一万+阅读" from 10,000 on. */
export function readCountText({ read_num, false_reading_num }: ConsultInfo): string {
  // A count that is missing or not a number adds 0. Counts of 9000 and 1000 make 10,000, which is
  // already shown as 一万+.
  const reads = (Number(read_num) || 0) + (Number(false_reading_num) || 0)
  return `${reads >= 10_000 ? '一万+' : reads}阅读`
}

/** "2025年6月9日"; nothing for a missing time. */
export const dayText = (time?: string): string => time ? formatTimeByMode(time, 3) : ''

const shortLabels: Record<string, string> = { 最新资讯: '短讯', 煤炭政策: '政策', 港口日报: '日报', 市场行情: '行情', 行业数据: '数据', 行业预测: '预测' }
/**
 * A label without a short form is shown unchanged.
 */
export const labelText = (label = ''): string => shortLabels[label] ?? label

export const openNews = ({ id }: ConsultInfo): Promise<boolean> => openPage(`/subPackages/mine-package/coalInformation/details?id=${id}`)
