/*
 * Keeps the settlements and turns them into what the two sides see. A settlement stores its
 * parties, reduction, state and log; tonnage and totals are computed from its loads at the time of
 * showing. The sample settlements are derived from the loads too, so the sample loads must already
 * carry their settlement_id.
 */
import type { BulkSettlement, PriceType } from '@/api/records/bulk-trade'
import { moment } from '../../clock'
import { collection } from '../../records'
import { billOf } from './amounts'
import { numberOf } from './contracts'
import { entry, personOf } from './workflow'
import type { Deal } from './workflow'
import { loads, shownLoad } from './loads'
import { statusOf } from './steps'

/** The loads refer to their settlement by its id; the amounts are calculated from them. */
export interface Settlement extends Deal {
  order_num: string
  price_type: PriceType
  paid_reduce_price: number
  remark: string
  create_time: string
}

type Payload = Pick<Settlement, 'seller_org_id' | 'buyer_org_id' | 'price_type' | 'paid_reduce_price' | 'remark'>

export function createSettlement(payload: Payload, id: number, minutesAgo = 0): Settlement {
  const create_time = moment(-minutesAgo)
  return { id, order_num: numberOf('JS', id, create_time), ...payload, create_time, state: '待确认', log: [entry(personOf('seller', payload), '提交结算', payload.remark, create_time)] }
}

export const settlements = collection<Settlement>('bulk settlements', () => {
  const states = ['已结算/已确认', '待确认', '待确认/已驳回']
  return [...new Set(loads.all().flatMap(({ settlement_id }) => settlement_id ?? []))].map((id) => {
    const own = loads.where(load => load.settlement_id === id)
    const { seller_org_id, buyer_org_id, price_type, create_time } = own.at(-1)!
    // The settlement is dated 900 minutes after its last load, but at least 30 minutes ago: a load
    // from 4320 minutes ago gives 3420, and one from 600 minutes ago gives 30.
    const minutesAgo = Math.max(30, (Date.parse(moment()) - Date.parse(String(create_time))) / 60_000 - 900)
    const settlement = createSettlement({ seller_org_id, buyer_org_id, price_type, paid_reduce_price: 0, remark: '' }, id, minutesAgo)
    // The last digit of the id picks the state, so sample ids must end in 0, 1 or 2.
    const state = states[id % 10]!
    // The buyer's answer comes 25 minutes after submission. With the minimum of 30 above, that is
    // still at least 5 minutes in the past.
    if (state !== '待确认')
      settlement.log.unshift(entry(personOf('buyer', settlement), state === states[0] ? '确认结算' : '驳回结算', '', moment(-minutesAgo + 25)))
    return { ...settlement, state }
  })
})

export const loadsIn = (settlement: Settlement) => loads.where(load => load.settlement_id === settlement.id)

export function shownSettlement(settlement: Settlement): BulkSettlement {
  const { state, log, remark, ...visible } = settlement
  const own = loadsIn(settlement)
  const { tons, forSeller, fromBuyer, serviceFee, assayFee } = billOf(own, settlement.paid_reduce_price)
  // Names and buyer fees are read from the first load, so a settlement must never be left without
  // loads.
  const { seller_org, buyer_org, buyer_phone, buyer_service_fee, buyer_assay_fee } = own[0]!
  return {
    ...visible,
    seller_org,
    buyer_org,
    buyer_phone,
    settle_amount: own.length,
    trade_amount: tons,
    seller_trade_actual_price: forSeller,
    buyer_trade_actual_price: fromBuyer,
    seller_service_fee: serviceFee,
    seller_assay_fee: assayFee,
    buyer_service_fee,
    buyer_assay_fee,
    remark,
    seller_remark: remark,
    seller_confirm_status: statusOf(state, 'seller') as BulkSettlement['seller_confirm_status'],
    buyer_confirm_status: statusOf(state, 'buyer') as BulkSettlement['buyer_confirm_status'],
  }
}

export const shownLoadsIn = (settlement: Settlement) => loadsIn(settlement).map(shownLoad)
