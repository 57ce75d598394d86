import type { AdjustLog, SettlementStatus, ShipperWaybill, ZurPayment, ZurSignState } from '@/api/records/freight-network'
import type { TrafficStatus } from '@/api/records/trucking'
import { carrierPlatform } from '@/utils/trucking/codes'
import { timeOf } from '../../clock'
import { cents, moneyText, sum, yuan } from '../../money'
import { driverName, mobileNumber, plateNumber } from '../../names'
import { Random } from '../../random'
import { collection, now } from '../../records'
import { bookPast, hasMovedMoney, take } from '../funds/accounts'
import { companies } from '../accounts/companies'
import { closingObstacles } from '../accounts/users'
import { distanceOf, firstCargo } from './cargo'
import type { Cargo } from './cargo'

/**
 * One record for each trip of a truck. The status of the trip is worked out from this record by functions, so that no two lists
 * can disagree.
 */
export interface Trip {
  id: number
  /** The cargo as it was when the driver agreed. */
  cargo: Cargo
  /** 想找车 is a trip for a buyer's own request for trucks. Buyer and driver settle its freight themselves, so it has no payment here. */
  order_type: '网络货运' | '想找车'
  plate: string
  driver: string
  phone: string
  accepted: number
  loaded?: Weighing
  unloaded?: Weighing
  /** The shipper agrees to the weights: by signature on the carriers' platform, by application on the older channel. */
  signing?: Decision
  cancelling?: Decision & { reason: string }
  payment?: Payment
  /** Goes up with changes that matter for the payment. The carriers' platform refuses a payment whose preview is older. */
  revision: number
  /** When a user last opened the preview of a payment that hasn't arrived. */
  previewed?: number
  /** What looks wrong about the trip, and whether the shipper has sent vouchers since. */
  risk?: string
  isVouched?: boolean
  vouchers?: string
  /** Why the carriers' platform rejected the trip after it was signed. */
  audit?: string
  adjustments: AdjustLog[]
}

export interface Weighing {
  time: number
  tons: number
  /** Paths of the pictures. */
  slip: string
  picture: string
}

/** A decision of the other side. It may only become visible some time after the request. */
export interface Decision {
  asked: number
  /** "没有结果" leaves it open until somebody decides at /control. */
  outcome: '通过' | '拒绝' | '没有结果'
  /** The reason for a refusal. */
  why?: string
}

/** A company's payment, from its wallet on the carriers' platform or from its funds account. */
export interface Payment extends Decision {
  serial: string
  time: number
  driverAmount: number
  serviceFee: number
}

const second = 1000

/** How long ago the other side was asked; 0 if it never decides by itself. */
export const ageOf = ({ asked, outcome }: Decision) => outcome === '没有结果' ? 0 : now().getTime() - asked

/** How long after a request each step is reached, in milliseconds. */
export const platformDelays = { received: 4 * second, done: 10 * second, released: 20 * second, forgotten: 120 * second }

/** A decision whose outcome is visible at once. */
export const pastDecision = (outcome: Decision['outcome'] = '通过', why?: string): Decision => ({ asked: 0, outcome, why })

// ---- The status of a trip

export function signStateOf({ signing }: Trip): ZurSignState | 'UNKNOWN' {
  if (!signing)
    return 'NOT_SUBMITTED'
  if (signing.outcome === '没有结果')
    return 'UNKNOWN'
  const age = ageOf(signing)
  return age < platformDelays.received ? 'PENDING' : signing.outcome === '拒绝' ? 'REMOTE_FAILED' : age < platformDelays.done ? 'REMOTE_SUCCEEDED' : 'RESULT_CONFIRMED'
}

export const isCancelled = ({ cancelling }: Trip) => cancelling?.outcome === '通过' && ageOf(cancelling) >= platformDelays.done

export const isBeingCancelled = (trip: Trip) => trip.cancelling !== undefined && trip.cancelling.outcome !== '拒绝' && !isCancelled(trip)

const isSettled = (decision?: Decision) => decision !== undefined && ageOf(decision) >= platformDelays.done

export const isPaid = ({ payment }: Trip) => payment?.outcome === '通过' && isSettled(payment)

/** The status of the payment; undefined until the truck is unloaded, and for trips that need no payment. */
export function settlementStatusOf(trip: Trip): SettlementStatus | undefined {
  const { cargo, signing, payment, unloaded } = trip
  if (!unloaded || isCancelled(trip) || trip.order_type === '想找车')
    return undefined
  if (payment)
    return isPaid(trip) ? '支付成功' : payment.outcome === '拒绝' && isSettled(payment) ? '支付失败' : '支付中'
  if (trip.audit)
    return '审核失败'
  if (!signing || (cargo.channel === 'ZUR' && signStateOf(trip) === 'REMOTE_FAILED'))
    return '待签收'
  return !isSettled(signing) ? '审核中' : signing.outcome === '拒绝' ? '审核失败' : '待支付'
}

export function trafficStatusOf(trip: Trip): TrafficStatus {
  if (isCancelled(trip))
    return '已取消'
  if (!trip.loaded)
    return '待装货'
  if (!trip.unloaded)
    return '待卸货'
  if (trip.order_type === '想找车' || isPaid(trip))
    return '已完成'
  return settlementStatusOf(trip) === '待签收' ? '已卸货' : '结算中'
}

/** Whether the truck still has to load or unload. */
export const isOnTheRoad = (trip: Trip) => !trip.unloaded && !isCancelled(trip)

// ---- What it costs

const paidTons = ({ cargo: { settlement }, loaded, unloaded }: Trip) => {
  const [sent, received] = [loaded?.tons ?? 0, unloaded?.tons ?? loaded?.tons ?? 0]
  return settlement === '按最小' ? Math.min(sent, received) : settlement === '发货吨重' ? sent : received
}

/** The carriers' platform takes its fee on top of the freight. */
const feeRate = 0.058

/** The freight in cents, before any adjustments. */
export const freightOf = (trip: Trip) => cents(paidTons(trip), trip.cargo.price)

export const feeOf = (trip: Trip) => trip.cargo.channel === 'ZUR' ? cents(yuan(freightOf(trip)), feeRate) : 0

/** The freight in yuan, after all adjustments. */
export const settledFreightOf = (trip: Trip) =>
  sum([{ amount: yuan(freightOf(trip)) }, ...trip.adjustments], ({ amount }) => amount)

/** What the shipper still has to pay from the wallet, in yuan: for trucks on the road, and for trips that wait for payment. */
export function pendingFees(company: number) {
  const own = trips.where(({ cargo, order_type }) => cargo.company_id === company && cargo.channel === 'ZUR' && order_type === '网络货运')
  const cost = (trip: Trip) => yuan(freightOf(trip) + feeOf(trip))
  return {
    onWaybillFee: sum(own.filter(trip => isOnTheRoad(trip)), trip => trip.loaded ? cost(trip) : yuan(cents(33, trip.cargo.price))),
    waitPayWaybillFee: sum(own.filter(trip => ['待签收', '审核中', '待支付', '支付失败'].includes(settlementStatusOf(trip)!)), cost),
  }
}

/** Trips that were paid from the wallet, or whose payment is pending. */
export const chargedTrips = (company: number) =>
  trips.where(trip => trip.cargo.company_id === company && trip.cargo.channel === 'ZUR' && ['支付中', '支付成功'].includes(settlementStatusOf(trip)!))

// ---- Numbers by which users find a trip

export const tripNumber = ({ id, accepted }: Trip) => `YD${timeOf(new Date(accepted)).slice(0, 10).replaceAll('-', '')}${id}`

/** The trip's number on the carriers' platform; the older channel has none. */
export const platformNumber = (trip: Trip) => trip.cargo.channel === 'ZUR' ? `ZUR${trip.cargo.id}${String(trip.id).padStart(7, '0')}` : undefined

export const shipperOf = ({ cargo }: Trip) => companies.get(cargo.company_id)!

export function showTrip(trip: Trip): ShipperWaybill {
  const { cargo, loaded, unloaded } = trip
  const { company_name } = shipperOf(trip)
  return {
    id: trip.id,
    transport_order_id: cargo.id,
    order_type: trip.order_type,
    traffic_status: trafficStatusOf(trip),
    traffic_order_num: tripNumber(trip),
    short_name_start_address: cargo.from.name,
    short_name_end_address: cargo.to.name,
    seller_org_id: cargo.company_id,
    seller_org_name: company_name,
    vehicle_plate_num: trip.plate,
    goods_name: cargo.goods_name,
    goods_deliver_amount: loaded?.tons,
    goods_receive_amount: unloaded?.tons,
    settlement_transport_price: unloaded && settledFreightOf(trip),
    transport_price: cargo.price,
    driver_user_name: trip.driver,
    driver_user_phone: trip.phone,
    create_time: timeOf(new Date(trip.accepted)),
    ...cargo.channel === 'ZUR' && trip.order_type === '网络货运' && { zur_source_id: cargo.id, shipment_enterprise: carrierPlatform, channel_order_id: platformNumber(trip) },
    pay_status_transport: settlementStatusOf(trip) ?? '未支付',
    distance: distanceOf(cargo),
    loading_vehicle_img: loaded?.picture,
    goods_deliver_pound_image_uri: loaded?.slip,
    unLoading_vehicle_img: unloaded?.picture,
    goods_receive_pound_image_uri: unloaded?.slip,
    customer: { company_short_name: company_name.replace(/^.*?[市旗县]|有限公司$/g, '') },
  }
}

/** What the carriers' platform says about the payment of a trip. */
export function paymentOf(trip: Trip): ZurPayment {
  const amounts = {
    id: String(trip.id),
    no: platformNumber(trip),
    expectedAmount: moneyText(yuan(freightOf(trip) + feeOf(trip))),
    taxAmount: moneyText(yuan(feeOf(trip))),
    freightAmount: moneyText(yuan(freightOf(trip))),
    revision: `${trip.id}-${trip.revision}`,
  }
  const effectivePayStatus = settlementStatusOf(trip) ?? '待签收'
  const states: Record<SettlementStatus, ZurPayment> = {
    待签收: { canPay: false, status: 'NOT_SUBMITTED', code: 'NOT_ELIGIBLE', blockReason: '运单签收后才能支付' },
    审核中: { canPay: false, status: 'NOT_SUBMITTED', code: 'NOT_ELIGIBLE', blockReason: '签收审核中，请稍后刷新' },
    审核失败: { canPay: false, status: 'BLOCKED', code: 'NOT_ELIGIBLE', blockReason: trip.audit ?? '平台审核未通过，请联系平台核实' },
    待支付: { canPay: true, status: 'NOT_SUBMITTED' },
    支付中: trip.payment?.outcome === '没有结果'
      ? { canPay: false, status: 'RESULT_UNKNOWN', code: 'RESULT_UNKNOWN', blockReason: '支付结果待核实，请勿重复支付' }
      : { canPay: false, status: 'PENDING', blockReason: '支付处理中，请勿重复支付' },
    支付成功: { canPay: false, status: 'SUCCEEDED' },
    支付失败: { canPay: true, status: 'FAILED', blockReason: trip.payment?.why ?? '支付未成功，可重新支付' },
  }
  return {
    ...amounts,
    effectivePayStatus,
    ...states[effectivePayStatus],
    ...isBeingCancelled(trip) && { canPay: false, status: 'BLOCKED', blockReason: '运单取消处理中，暂不能支付' },
    ...trip.payment && { dispatchState: 'DISPATCHED', payment: { transNo: trip.payment.serial } },
  }
}

// ---- Creating trips

/** Weighs the truck at one end of its trip. */
const weigh = (trip: Pick<Trip, 'id' | 'plate'>, side: 'loading' | 'unloading', time: number, given?: number): Weighing => {
  const random = new Random(`load ${trip.id}`)
  const sent = random.number(31.2, 34.4)
  const tons = given ?? (side === 'loading' ? sent : Number((sent - random.number(0, 0.18)).toFixed(2)))
  return { time, tons, slip: `ticket/${side}/${trip.plate}/${tons.toFixed(2)}.jpg`, picture: `truck/${side}-${trip.id}.jpg` }
}

/** Creates the trip of a driver who accepts the cargo. */
export function takeCargo(cargo: Cargo, order_type: Trip['order_type'] = '网络货运'): Trip {
  const trip = trips.add({ cargo: { ...cargo }, order_type, plate: '', driver: '', phone: '', accepted: now().getTime(), revision: 1, adjustments: [] })
  return Object.assign(trip, truckOf(trip.id))
}

export const load = (trip: Trip, tons?: number) => void (trip.loaded = weigh(trip, 'loading', now().getTime(), tons))
export const unload = (trip: Trip, tons?: number) => void (trip.unloaded = weigh(trip, 'unloading', now().getTime(), tons))

function truckOf(id: number) {
  const random = new Random(`trip ${id}`)
  return { plate: plateNumber(random), driver: driverName(random), phone: mobileNumber(random) }
}

export function payFor(trip: Trip, decision: Decision, time = now().getTime()): Payment {
  trip.revision++
  trip.previewed = undefined
  return trip.payment = {
    ...decision,
    serial: `YF${timeOf(new Date(time)).replace(/\D/g, '')}${trip.id}`,
    time,
    driverAmount: trip.cargo.channel === 'ZUR' ? yuan(freightOf(trip)) : settledFreightOf(trip),
    serviceFee: yuan(feeOf(trip)),
  }
}

/** Functions that create more sample trips: those for the buyers' requests for trucks. */
export const moreFirstTrips: (() => Trip[])[] = []

const hour = 3_600_000

type Past = '待装货' | '待卸货' | '待签收' | '签收被拒' | '审核中' | '审核失败' | '待支付' | '支付失败' | '支付待核实' | '支付成功'

/** The sample trips: the cargo's id, their state and their number. */
const past: [cargo: number, state: Past, trucks: number][] = [
  [7105, '支付成功', 5],
  [7103, '支付成功', 2],
  [7103, '支付失败', 1],
  [7103, '待支付', 3],
  [7103, '审核失败', 1],
  [7103, '审核中', 1],
  [7103, '待签收', 4],
  [7102, '支付成功', 4],
  [7102, '审核失败', 1],
  [7102, '支付失败', 2],
  [7102, '支付待核实', 1],
  [7102, '待支付', 3],
  [7101, '待支付', 11],
  [7101, '签收被拒', 1],
  [7101, '待签收', 5],
  [7101, '待卸货', 3],
  [7101, '待装货', 2],
  [7106, '待签收', 2],
  [7106, '待支付', 2],
]

const risk = JSON.stringify({ title: '磅单与轨迹不符', messageList: [{ text: '卸货磅单时间早于车辆到达时间' }, { text: '请补充卸货现场照片或称重记录' }] })

/** A sample trip that was accepted `hoursAgo` hours ago, but not before its cargo was published. */
export function firstTrip(id: number, cargo: Cargo, state: Past, hoursAgo: number, order_type: Trip['order_type'] = '网络货运'): Trip {
  const truck = truckOf(id)
  const time = now().getTime()
  const accepted = Math.max(cargo.published + hour / 4, time - hoursAgo * hour)
  const trip: Trip = { id, cargo, order_type, ...truck, accepted, revision: 1, adjustments: [] }
  const steps: Past[] = ['待装货', '待卸货', '待签收']
  if (state !== steps[0])
    trip.loaded = weigh(trip, 'loading', accepted + 2 * hour)
  if (!steps.slice(0, 2).includes(state))
    trip.unloaded = weigh(trip, 'unloading', Math.min(accepted + 20 * hour, time - hour / 2))
  if (state === '签收被拒')
    trip.signing = pastDecision('拒绝')
  else if (state === '审核中')
    trip.signing = { asked: time, outcome: '没有结果' }
  else if (state === '审核失败')
    Object.assign(trip, cargo.channel === 'ZUR' ? { signing: pastDecision(), audit: '装货磅单与卸货磅单车牌不一致，请联系平台核实' } : { signing: pastDecision('拒绝'), risk })
  else if (trip.unloaded && state !== '待签收')
    trip.signing = pastDecision()
  const paid = { 支付成功: pastDecision(), 支付失败: pastDecision('拒绝', '收款账户校验未通过，款项未扣除，可重新支付'), 支付待核实: pastDecision('没有结果') }[state as string]
  if (paid)
    payFor(trip, paid, trip.unloaded!.time + hour / 3)
  if (cargo.channel === 'LEGACY' && isPaid(trip))
    bookPast(`freight ${id}`, timeOf(new Date(trip.payment!.time)), take(cargo.company_id, trip.payment!.driverAmount, '运费，1单'))
  return trip
}

export const trips = collection<Trip>('trips', () => {
  const cargo = firstCargo(now().getTime())
  const first = past.flatMap(([number, state, trucks]) => Array.from({ length: trucks }, () => ({ cargo: cargo.find(({ id }) => id === number)!, state })))
  const own = first.map(({ cargo, state }, i) => firstTrip(72001 + i, cargo, state, ({ 待装货: 1, 待卸货: 9 }[state as string] ?? 24) + (first.length - i) * 1.5))
  // Of the unsigned trips, one lacks a weighing slip, and one looks wrong.
  const unsigned = own.filter(({ signing, unloaded }) => unloaded && !signing)
  unsigned.find(({ cargo }) => cargo.channel === 'ZUR')!.unloaded!.slip = ''
  unsigned.find(({ cargo }) => cargo.channel === 'LEGACY')!.risk = `系统识别；${risk}`
  return [...own, ...moreFirstTrips.flatMap(make => make())]
})

hasMovedMoney(() => trips.all())

export const ownTrips = (company?: { id: number }) => trips.where(({ cargo }) => cargo.company_id === company?.id)

closingObstacles.set('trips', (_, own) => {
  const theirs = trips.where(({ cargo }) => own.includes(cargo.company_id))
  if (theirs.some(isOnTheRoad))
    return '您还有车辆在途，到货后才能注销'
  return theirs.some(trip => ![undefined, '支付成功'].includes(settlementStatusOf(trip))) ? '您还有未支付的运费，支付后才能注销' : undefined
})
