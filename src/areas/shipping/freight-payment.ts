import type { SettlementOrder, SettlementWaybill, ZurPayment } from '@/api/records/freight-network'
import { sumMoney2 } from '@/utils/money'
import { formatDateByPattern } from '@/utils/time'

type Amount = 'expectedAmount' | 'taxAmount' | 'freightAmount'

/** Usually shown in place of an amount that isn't completely known, since a partial sum would be misleading. */
export const unknownAmount = '待核实'

export const waybillsOf = (record: SettlementOrder | SettlementWaybill): SettlementWaybill[] =>
  'transportTrafficList' in record && record.transportTrafficList ? record.transportTrafficList : [record as SettlementWaybill]

/** The total of a freight order's listed trips, or the amount of a single trip. */
export const sumOrderPayment = (record: SettlementOrder | SettlementWaybill, field: Amount): string =>
  sumMoney2(waybillsOf(record).map(({ zurPayment }) => zurPayment?.[field])) ?? unknownAmount

const attention = {
  effectivePayStatus: ['审核失败', '支付失败'],
  code: ['QUERY_FAILED', 'RESULT_UNKNOWN', 'CONDITION_CHANGED'],
  status: ['RESULT_UNKNOWN', 'UNKNOWN', 'PENDING', 'REJECTED', 'BLOCKED', 'UNPAID'],
} as const

/** Whether the shipper has to read `blockReason`. */
export const isPaymentAttention = (payment?: ZurPayment | null): boolean =>
  Object.entries(attention).some(([field, values]) => (values as readonly unknown[]).includes(payment?.[field as keyof typeof attention]))

/** Formats a timestamp in Chinese time (UTC+8), whatever the phone's time zone is. */
export const formatUtc8Time = (milliseconds: unknown): string =>
  formatDateByPattern(typeof milliseconds === 'number' && milliseconds && new Date(milliseconds + 8 * 3_600_000), undefined, { useLocalTime: false }) || '待补齐'

/** The full URL of a path in the object store. A URL that is already complete stays as it is. */
export const joinAssetUrl = (path: string | null | undefined, base: string): string =>
  !path || /^https?:\/\//.test(path) ? path ?? '' : `${base.replace(/\/$/, '')}/${path.replace(/^\//, '')}`
