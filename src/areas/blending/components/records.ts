import type { BlendType, StoredBlendingRecord } from '@/api/records/blending'
import type { Id } from '@/api/types'
import { emit, readJson, readStored, removeStored, writeStored } from '@/platform'
import { formatDateByPattern } from '@/utils/time'

/** A finished blend on its way to the page that shows it. The snapshots are JSON texts. */
export interface BlendingViewRecord {
  id: Id
  blendType: BlendType
  title: string
  demandSnapshot?: string
  coalSourcesSnapshot?: string
  resultSnapshot?: string
  sourceRatioSnapshot?: string
}

declare module '@/platform/events' {
  interface AppEvents {
    /** A blend was kept, perhaps only after the user went back to the list. */
    blendingRecordsStale: void
  }
}

declare module '@/platform/storage' {
  interface StoredValues {
    coalBlendingHistoryViewRecord: BlendingViewRecord
    /** The list of finished blends lacks one. */
    coalBlendingRecordRefreshPending: true
  }
}

export function markBlendingRecordsStale(): void {
  writeStored('coalBlendingRecordRefreshPending', true)
  emit('blendingRecordsStale')
}

/** Null where nothing was handed over. */
export function readBlendingViewRecord(): BlendingViewRecord | null {
  const record = readStored('coalBlendingHistoryViewRecord')
  return typeof record === 'object' ? record : null
}

export const clearBlendingViewRecord = (): void => removeStored('coalBlendingHistoryViewRecord')

export const toViewRecord = (record: StoredBlendingRecord): BlendingViewRecord => ({
  id: record.id,
  blendType: record.blend_type,
  title: record.title,
  demandSnapshot: record.demand_snapshot,
  coalSourcesSnapshot: record.coal_sources_snapshot,
  resultSnapshot: record.result_snapshot,
  sourceRatioSnapshot: record.source_ratio_snapshot,
})

/** The list or record that a snapshot holds, also where it comes as one and not as a text; null where it is missing or damaged. */
export function readSnapshot<T extends object>(snapshot: string | T | null | undefined): T | null {
  const value = typeof snapshot === 'string' ? readJson(snapshot) : snapshot ?? null
  return typeof value === 'object' ? value as T | null : null
}

// ---- Cards

export interface BlendingRecordCard {
  title: string
  date: string
  statusText: string
  showArrow: boolean
  metrics: { label: string; unit?: string; value: string | number }[]
}

type Value = string | number | null | undefined

const orDashes = (value: Value) => value ?? '--'

function priceText(price: Value): string {
  const text = String(price ?? '')
  return !text ? '--' : text.startsWith('¥') ? text : `¥${text}`
}

/** "已收藏" and an arrow belong to the list of finished blends, other values to that of earlier demands. */
export function toRecordCard(record: StoredBlendingRecord, { heat, sulfur, price, isOpened = true }: { heat?: Value; sulfur?: Value; price?: Value; isOpened?: boolean } = {}): BlendingRecordCard {
  return {
    title: record.title || '根据合同需求配煤找煤',
    date: formatDateByPattern(record.create_time || record.update_time, 'MM-DD HH:mm'),
    statusText: record.is_favorite === 1 ? '已收藏' : '',
    showArrow: isOpened,
    metrics: [
      { label: '热值', unit: '(kCal/kg)', value: orDashes(heat ?? record.calorific_value) },
      { label: '硫', unit: '(%)', value: orDashes(sulfur ?? record.sulfur_content) },
      { label: '单价', unit: '(元/吨)', value: priceText(price ?? record.price) },
      { label: '煤源数量', unit: '(个)', value: orDashes(record.coal_source_count) },
    ],
  }
}
