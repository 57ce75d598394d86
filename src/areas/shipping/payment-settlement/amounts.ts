import type { SettlementOrder, SettlementWaybill } from '@/api/records/freight-network'
import { sumOrderPayment, unknownAmount, waybillsOf } from '../freight-payment'
import { sumMoney2 } from '@/utils/money'
import { channelOf } from './selection'

export interface FreightAmounts { 应付: string; 平台服务费: string; 运费: string }

/**
 * The cost of one or more trips. On the older channel, the platform gives no amounts and takes no fee, so the settled freight is
 * shown: users have to see the amount before they enter their password.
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

/** The cost of a selection, which may be empty or mix payment channels. */
export const totalsOf = (selected: SettlementWaybill[]): FreightAmounts =>
  selected.length ? amountsOf({ id: '', transportTrafficList: selected }) : { 应付: '0.00', 平台服务费: '0.00', 运费: '0.00' }
