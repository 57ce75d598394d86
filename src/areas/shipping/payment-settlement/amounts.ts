import type { SettlementOrder, SettlementWaybill } from '@/api/records/freight-network'
import { sumOrderPayment, unknownAmount, waybillsOf } from '../freight-payment'
import { sumMoney2 } from '@/utils/money'
import { channelOf } from './selection'

export interface FreightAmounts { 应付: string; 平台服务费: string; 运费: string }

/**
 * What some trips of one way of paying cost. On the older channel the platform names no sums, and takes no fee: there the
 * settled freight counts, since nobody should type a password without having seen the amount.
 */
export function amountsOf(record: SettlementOrder | SettlementWaybill): FreightAmounts {
  const waybills = waybillsOf(record)
  if (!waybills.length)
    return { 应付: unknownAmount, 平台服务费: unknownAmount, 运费: unknownAmount }
  if (channelOf(waybills) === 'LEGACY') {
    const freight = sumMoney2(waybills.map(({ settlement_transport_price }) => settlement_transport_price)) ?? unknownAmount
    return { 应付: freight, 平台服务费: '--', 运费: freight }
  }
  return {
    应付: sumOrderPayment(record, 'expectedAmount'),
    平台服务费: sumOrderPayment(record, 'taxAmount'),
    运费: sumOrderPayment(record, 'freightAmount'),
  }
}

/** Of a selection, which may be empty or mixed. */
export const totalsOf = (selected: SettlementWaybill[]): FreightAmounts =>
  selected.length ? amountsOf({ id: '', transportTrafficList: selected }) : { 应付: '0.00', 平台服务费: '0.00', 运费: '0.00' }
