import type { BlendType, StoredBlendingRecord } from '@/api/records/blending'
import type { Id } from '@/api/types'
import { emit, readJson, readStored, removeStored, writeStored } from '@/platform'
import { formatDateByPattern } from '@/utils/time'

/** A finished blend, as it is passed to the page that shows it. The snapshots are JSON strings. */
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
    /** A blend was saved, or may have been. This may happen after the user has returned to the list. */
    blendingRecordsStale: void
  }
}

declare module '@/platform/storage' {
  interface StoredValues {
    coalBlendingHistoryViewRecord: BlendingViewRecord
    /** A new blend may be missing in the list of finished blends. */
    coalBlendingRecordRefreshPending: true
  }
}

export function markBlendingRecordsStale(): void {
  writeStored('coalBlendingRecordRefreshPending', true)
  emit('blendingRecordsStale')
}

/** Null if no record was passed. */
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

/** The list or object in a snapshot, which may be a JSON string or already parsed. Null if it is missing or damaged. */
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

/** The card for the list of finished blends. The list of earlier demands passes other values and shows no arrow. */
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
