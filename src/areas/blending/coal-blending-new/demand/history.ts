import type { StoredBlendingRecord } from '@/api/records/blending'
import type { BlendingDraft } from '../../components/drafts'
import type { BlendingRecordCard } from '../../components/records'
import { readSnapshot, toRecordCard } from '../../components/records'

/**
 * Shows the demanded values, or the values of the resulting blend where the demand has none. A heat value or sulfur content of 0
 * counts as missing.
 */
export function toDemandHistoryCard(record: StoredBlendingRecord): BlendingRecordCard {
  const demand = readSnapshot<Partial<BlendingDraft>>(record.demand_snapshot)?.demandState
  const first = (...values: (string | number | null | undefined)[]) => values.find(value => Number(value)) ?? '--'
  return toRecordCard(record, {
    heat: first(demand?.heat_value, record.calorific_value),
    sulfur: first(demand?.sulfur_content, record.sulfur_content),
    price: demand?.price || record.price,
    isOpened: false,
  })
}
