import { preciseDecimal } from '@/utils/money'
import { sum, toCents } from '../../money'

const add = (...yuan: number[]) => sum(yuan, one => one)

/** What the buyer pays for a ton: its price and the platform's fees. */
interface Price {
  goods_price: number
  buyer_service_fee: number
  buyer_assay_fee: number
}

export const feesPerTon = ({ buyer_service_fee, buyer_assay_fee }: Omit<Price, 'goods_price'>) =>
  preciseDecimal(buyer_service_fee).plus(buyer_assay_fee).toNumber()

/** What `tons` cost the buyer, including the platform's fees. */
export const costOf = (price: Price, tons: number) =>
  toCents(preciseDecimal(price.goods_price).plus(feesPerTon(price)).toNumber(), tons)

export interface PaidLoad extends Price {
  goods_deliver_amount: number
  /** What the buyer has paid for the load; set once it is settled. */
  paid?: number
}

/**
 * How much of the buyer's money is frozen for a plan, and for what. A running plan keeps everything that the buyer has
 * agreed to and not yet paid; a completed plan only what the loads cost that are still to be settled.
 */
export function holdingOf({ agreed_amount, isCompleted }: { agreed_amount: number; isCompleted: boolean }, loads: PaidLoad[]) {
  const settled = sum(loads, ({ paid }) => paid)
  const locked = sum(loads.filter(({ paid }) => paid === undefined), load => costOf(load, load.goods_deliver_amount))
  const left = Math.max(0, add(agreed_amount, -settled))
  const held = isCompleted ? Math.min(left, locked) : left
  return { settled, locked, held, rest: Math.max(0, add(held, -locked)) }
}

export const tonsOf = (loads: { goods_deliver_amount: number }[]) =>
  loads.reduce((tons, { goods_deliver_amount }) => tons.plus(goods_deliver_amount), preciseDecimal(0)).toNumber()

/** What a plan costs the buyer. A new price changes only the cost of the coal that hasn't left yet. */
export function planCost(plan: Price & { plan_amount: number }, loads: PaidLoad[] = []): number {
  const tonsLeft = preciseDecimal(plan.plan_amount).minus(tonsOf(loads)).toNumber()
  const { settled, locked } = holdingOf({ agreed_amount: 0, isCompleted: false }, loads)
  return add(settled, locked, costOf(plan, Math.max(0, tonsLeft)))
}

interface SettledLoad extends Price {
  goods_settle_amount: number
  seller_service_fee: number
  seller_assay_fee: number
}

/** Pays these parts from a total until it is used up. The last part is whatever is left, so that the cents add up. */
function spread(total: number, parts: number[]): number[] {
  let left = total
  return parts.map((part, i) => {
    const own = i === parts.length - 1 ? left : Math.min(left, part)
    left = add(left, -own)
    return own
  })
}

/** What the buyer pays and the seller gets for a settlement, in total and for each load. */
export function billOf(loads: SettledLoad[], reduction: number) {
  const total = (perTon: (load: SettledLoad) => number) =>
    loads.reduce((all, load) => all.plus(preciseDecimal(perTon(load)).times(load.goods_settle_amount)), preciseDecimal(0))
  const forSeller = toCents(total(load => load.goods_price).minus(reduction).toNumber())
  const fromBuyer = add(forSeller, toCents(total(feesPerTon).toNumber()))
  const paid = spread(fromBuyer, loads.map(load => costOf(load, load.goods_settle_amount)))
  const earned = spread(forSeller, loads.map(load => toCents(load.goods_price, load.goods_settle_amount)))
  return {
    tons: total(() => 1).toNumber(),
    forSeller,
    fromBuyer,
    shares: loads.map((_, i) => ({ paid: paid[i]!, earned: earned[i]! })),
    serviceFee: toCents(total(load => load.seller_service_fee).toNumber()),
    assayFee: toCents(total(load => load.seller_assay_fee).toNumber()),
  }
}
