import type Big from 'big.js'
import type { BulkWaybill } from '@/api/records/bulk-trade'
import type { Id } from '@/api/types'
import { preciseDecimal } from '@/utils/money'

type Weighed = Pick<BulkWaybill, 'goods_price' | 'goods_settle_amount'>

type Figure = string | number | undefined

/** Writes a number without rounding and without trailing zeros. */
const toText = (value: Big) => value.toFixed()

const isKnown = (value: Figure) => value !== undefined && value !== ''

/** Empty if a factor is missing. */
const product = (one: Figure, other: Figure): string => isKnown(one) && isKnown(other) ? toText(preciseDecimal(one!).times(other!)) : ''

export const amountOf = ({ goods_price, goods_settle_amount }: Weighed): string => product(goods_price, goods_settle_amount)

/** A load without price or weight can't be billed: it would be settled for nothing, and a paid settlement can't be changed. */
export const canBill = (load: Weighed): boolean => Number(amountOf(load)) > 0

/** The value of a load when it was sent. Shown as the locked amount (锁定金额) until the truck is unloaded. */
export const lockedOf = ({ goods_price, goods_deliver_amount }: BulkWaybill): string => product(goods_price, goods_deliver_amount)

/** Empty if a part is missing, since the sum would be wrong. */
export function sumOf<Load>(loads: readonly Load[], value: (load: Load) => Figure): string {
  const values = loads.map(value)
  return values.every(isKnown) ? toText(values.reduce<Big>((sum, one) => sum.plus(one!), preciseDecimal(0))) : ''
}

export const differenceOf = (all: Figure, part: Figure): string => isKnown(all) && isKnown(part) ? toText(preciseDecimal(all!).minus(part!)) : ''

/** Input that isn't a number counts as 0. */
export const reductionOf = (typed: string | number): number => Number(typed) || 0

export interface Bill {
  trucks: number
  tons: string
  amount: string
  /** Rounded to the cent. */
  payable: string
}

export function billOf(loads: readonly (Weighed & { id: Id })[], chosen: readonly Id[], reduction: string | number): Bill {
  const ticked = loads.filter(({ id }) => chosen.includes(id))
  const amount = sumOf(ticked, amountOf)
  return {
    trucks: ticked.length,
    tons: sumOf(ticked, load => load.goods_settle_amount),
    amount,
    payable: preciseDecimal(amount).minus(reductionOf(reduction)).toFixed(2),
  }
}

/** What the seller submits. */
export interface SettledBill {
  ids: Id[]
  seller_trade_actual_price: number
  paid_reduce_price: number
  remark: string
  seller_remark: string
}

type Charged = Pick<BulkWaybill, 'seller_service_fee' | 'seller_assay_fee' | 'goods_settle_amount'>

/** The platform's fees for the seller, in total and per ton. Without any weight, the fee per ton is "--". */
export function sellerFees(loads: readonly Charged[]): { total: string; perTon: string } {
  const total = sumOf(loads, ({ seller_service_fee, seller_assay_fee, goods_settle_amount }) =>
    toText(preciseDecimal(seller_service_fee || 0).plus(seller_assay_fee || 0).times(goods_settle_amount || 0)))
  const tons = sumOf(loads, load => load.goods_settle_amount || 0)
  return { total, perTon: Number(tons) ? toText(preciseDecimal(total).div(tons).round(2)) : '--' }
}
