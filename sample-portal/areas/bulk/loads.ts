/*
 * Keeps the loads of bulk trade and works out what they mean for their plan: tons sent, money
 * settled and money still frozen. A load takes its terms from the plan in createLoad, gets its
 * final tons in unload, then a settlement_id when it joins a settlement, and at last paid and
 * earned. settleStatusOf reads the stage from these fields instead of storing it. Building the
 * first loads also books their past payments, so that accounts and loads agree from the start.
 */
import type { BulkWaybill, DeliveryPlan, LoadingNote } from '@/api/records/bulk-trade'
import { moment } from '../../clock'
import { sum, toCents } from '../../money'
import { driverName, mobileNumber, plateNumber } from '../../names'
import { Random } from '../../random'
import { collection } from '../../records'
import { companies } from '../accounts/companies'
import { bookPast, give, hasMovedMoney, release, take } from '../funds/accounts'
import { billOf, holdingOf, tonsOf } from './amounts'
import { numberOf, termsOf } from './contracts'
import { entry, personOf } from './workflow'
import type { Deal } from './workflow'
import { plans, purposeOf } from './plans'
import type { Plan } from './plans'
import type { Side } from './steps'
import { statusOf } from './steps'

type Shown = 'seller_order_status' | 'buyer_order_status' | 'order_price' | 'settle_status' | 'settlement_price'

export type Load = Omit<BulkWaybill, Shown> & Deal & {
  plan_id: number
  buyer_service_fee: number
  buyer_assay_fee: number
  settlement_id?: number
  /** What the buyer has paid and the seller has got for the load; set once it is settled. */
  paid?: number
  earned?: number
}

type Weighing = Pick<Load, 'vehicle_plate_num' | 'goods_deliver_amount'> & Partial<Omit<LoadingNote, 'goods_deliver_amount' | 'goods_deliver_gross' | 'goods_deliver_tare'>>
  & Pick<Load, 'goods_deliver_gross' | 'goods_deliver_tare'>

/**
 * Price, settlement type and addresses are copied from the plan, so a new price set later leaves
 * loads already sent as they are.
 */
export function createLoad(plan: Plan, weighing: Weighing, id: number, minutesAgo = 0): Load {
  const { plan_num, goods_name, goods_price, goods_order_settlement_type, deliver_address, receive_address } = plan
  const create_time = moment(-minutesAgo)
  return {
    ...termsOf(plan),
    goods_deliver_pound_image_uri: '',
    ...weighing,
    goods_deliver_time: weighing.goods_deliver_time ?? create_time,
    id,
    order_num: numberOf('YD', id, create_time),
    plan_id: plan.id,
    plan_num,
    buyer_name: companies.get(plan.buyer_org_id)!.custname,
    goods_name,
    goods_price,
    goods_order_settlement_type,
    deliver_address,
    receive_address,
    goods_settle_amount: 0,
    goods_receive_pound_image_uri: '',
    create_time,
    state: '待卸货',
    log: [entry(personOf('seller', plan), '装货', `${weighing.vehicle_plate_num}，净重${weighing.goods_deliver_amount}吨`, create_time)],
  }
}

/**
 * The tons to settle depend on the settlement type. With 33 tons loaded and 32.9 received, 按实发
 * settles 33 and the other type 32.9. The note is spread first, so that a missing time in it is
 * replaced by the current one.
 */
export function unload(load: Load, note: Partial<Load> & { goods_receive_amount: number }) {
  Object.assign(load, note, {
    goods_receive_time: note.goods_receive_time ?? moment(),
    goods_settle_amount: load.goods_order_settlement_type === '按实发' ? load.goods_deliver_amount : note.goods_receive_amount,
  })
}

/**
 * How many sample loads of each plan are in which state. The settled loads of a plan share one settlement, the waiting ones
 * another, and the rejected ones a third.
 */
const firstLoads: [plan: number, settled: number, waiting: number, rejected: number, unloaded: number, underWay: number][] = [
  [1, 3, 0, 0, 0, 0],
  [2, 3, 0, 0, 0, 0],
  [3, 3, 2, 2, 2, 1],
  [6, 2, 1, 0, 2, 1],
]

export const loads = collection<Load>('bulk loads', () => firstLoads.flatMap(([planId, ...counts]) => {
  const plan = plans.get(planId)!
  const isOver = plan.state === '已完成'
  // Turns the counts into one kind per load: plan 3 with 3, 2, 2, 2, 1 gives 0, 0, 0, 1, 1, 2, 2,
  // 3, 3, 4. Settled loads thus come first and the one under way last.
  const all = counts.flatMap((count, kind) => Array.from({ length: count }, () => kind)).map((kind, i, { length }) => {
    // Fifty ids are set aside per plan: plan 3 has 2150 to 2159, and a fifty-first load would run
    // into the range of plan 4.
    const id = 2000 + planId * 50 + i
    const random = new Random(`bulk load ${id}`)
    const tons = random.number(32.2, 34.6)
    const truck = plateNumber(random)
    // Loads of a running plan are 22 hours apart, the last one 3 hours old. Unloading is set 8
    // hours after loading, so the last load has to be the one under way, or it would be unloaded
    // in the future.
    const hoursAgo = isOver ? 24 * 56 - i * 5 : (length - i) * 22 - 19
    const load = createLoad(plan, {
      vehicle_plate_num: truck,
      driver_name: driverName(random),
      driver_phone: mobileNumber(random),
      goods_deliver_amount: tons,
      goods_deliver_pound_image_uri: `ticket/loading/${truck}/${tons}.jpg`,
    }, id, hoursAgo * 60)
    if (kind < 4) {
      const received = Number((tons - random.number(0.02, 0.18)).toFixed(2))
      const time = moment(-hoursAgo * 60 + 480)
      unload(load, { goods_receive_amount: received, goods_receive_time: time, goods_receive_pound_image_uri: `ticket/unloading/${truck}/${received}.jpg` })
      load.state = '已卸货/已收货'
      load.log.unshift(entry(personOf('buyer', load), '卸货', `净重${received}吨`, time))
    }
    // Kinds 0 to 2 belong to a settlement: plan 3 uses 330, 331 and 332.
    return { ...load, ...kind < 3 && { settlement_id: 300 + planId * 10 + kind } }
  })
  // These are the same objects as in all, so the shares assigned below are in place when holdingOf
  // reckons what is still frozen.
  const settled = all.slice(0, counts[0])
  const { shares, fromBuyer, forSeller } = billOf(settled, 0)
  settled.forEach((load, i) => Object.assign(load, shares[i]))
  // What is no longer frozen was released. The buyer pays the bill from it and withdraws the rest:
  // of 1000 released and 900 billed, 100 go out, so the past leaves no extra balance.
  const freed = toCents(plan.agreed_amount - holdingOf({ agreed_amount: plan.agreed_amount, isCompleted: isOver }, all).held)
  const [buyer, purpose, what] = [plan.buyer_org_id, purposeOf(plan), `结算发货计划${plan.plan_num}`] as const
  bookPast(
    `${purpose} settled`,
    moment(isOver ? -60 * 24 * 50 : -60 * 20),
    release(buyer, freed, purpose, what),
    take(buyer, fromBuyer, what),
    take(buyer, toCents(freed - fromBuyer), '提现'),
    give(plan.seller_org_id, forSeller, what),
  )
  return all
}))

// Building the loads books past payments, hence the accounts get a function that reads them.
hasMovedMoney(() => loads.all())

export const loadsOf = (plan: Plan) => loads.where(load => load.plan_id === plan.id)

/** How much is frozen for a plan, and for what. */
export const holdingFor = (plan: Plan, own = loadsOf(plan)) => holdingOf({ agreed_amount: plan.agreed_amount, isCompleted: plan.state === '已完成' }, own)

/**
 * The plan as one side sees it. `settlement_price` is what the buyer has paid or, for the seller of a completed plan, what the
 * seller has got. After setting a new price, the seller sees `residue_freeze_amount` as if the buyer had agreed.
 */
export function shownPlan(plan: Plan, side: Side): DeliveryPlan {
  const { state, log, agreed_amount, ...visible } = plan
  const own = loadsOf(plan)
  const { settled, locked, rest } = holdingFor(side === 'seller' && state === '进行中/待确认' ? { ...plan, agreed_amount: plan.freeze_amount } : plan, own)
  return {
    ...visible,
    freeze_amount: state === '已取消' ? 0 : plan.freeze_amount,
    send_amount: tonsOf(own),
    send_number: own.length,
    send_time: own.at(-1)?.create_time,
    lock_amount: locked,
    settlement_price: side === 'seller' && state === '已完成' ? sum(own, ({ earned }) => earned) : settled,
    residue_freeze_amount: rest,
    seller_plan_status: statusOf(state, 'seller') as DeliveryPlan['seller_plan_status'],
    buyer_plan_status: statusOf(state, 'buyer') as DeliveryPlan['buyer_plan_status'],
  }
}

function settleStatusOf({ state, settlement_id, paid }: Load): BulkWaybill['settle_status'] {
  // The order matters: a load must be unloaded before the other fields count. Comparing with
  // undefined lets a paid of 0 pass as settled.
  if (state === '待卸货')
    return '不可结算'
  return settlement_id === undefined ? '待结算' : paid === undefined ? '待确认' : '已结算'
}

export function shownLoad(load: Load): BulkWaybill {
  const { state, log, settlement_id, paid, earned, ...visible } = load
  return {
    ...visible,
    order_price: toCents(load.goods_price, load.goods_deliver_amount),
    settle_status: settleStatusOf(load),
    settlement_price: toCents(load.goods_price, load.goods_settle_amount),
    seller_order_status: statusOf(state, 'seller') as BulkWaybill['seller_order_status'],
    buyer_order_status: statusOf(state, 'buyer') as BulkWaybill['buyer_order_status'],
  }
}

/**
 * Loads in a waiting or rejected settlement already carry a settlement_id, so they don't count as
 * ready for another one.
 */
export const isReady = (load: Load) => settleStatusOf(load) === '待结算'
