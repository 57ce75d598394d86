import type { ZurCancelResult, ZurSignResult, ZurUnsignedWaybill } from '@/api/records/freight-network'
import { control } from '../../control'
import { outcomes } from '../../outcomes'
import { answer, get, pageOf, post, refuse } from '../../portal'
import type { UserCall } from '../../portal'
import { now } from '../../records'
import { whyHidden } from '../accounts/companies'
import { book, give } from '../funds/accounts'
import { ageOf, isBeingCancelled, isCancelled, isOnTheRoad, load, ownTrips, pastDecision, platformDelays, platformNumber, settlementStatusOf, showTrip, signStateOf, trafficStatusOf, tripNumber, trips, unload } from './trips'
import type { Decision, Trip } from './trips'

/** The current company's trips: how they are listed, signed and cancelled. */

const outcomeOf = outcomes('货运平台', {
  签收: ['通过', '拒绝', '没有结果'],
  取消: ['通过', '拒绝', '没有结果'],
  支付: ['通过', '拒绝', '没有结果'],
  审核: ['通过', '拒绝', '没有结果'],
})

export const decide = (about: Parameters<typeof outcomeOf>[0]): Decision => ({ asked: now().getTime(), outcome: outcomeOf(about) })

export const findTrip = ({ company }: UserCall, id: unknown) => {
  const trip = trips.get(id)
  return trip && trip.cargo.company_id === company?.id ? trip : undefined
}

const unknownTrip = refuse('运单不存在')

post('/transport_order/get_transport_traffic_page', ({ company, body }) => pageOf(ownTrips(company).map(showTrip), body))

get('/transport_order/get_transport_traffic', (call) => {
  const trip = findTrip(call, call.query.id)
  return trip ? answer(showTrip(trip)) : refuse(whyHidden(call.user, trips.get(call.query.id)?.cargo.company_id, '运单'))
})

const isPlate = (text: string) => /^[\u4E00-\u9FA5][A-Z][A-Z\d]{4,5}[A-Z\d挂学警港澳]$/.test(text)

/** Replaces the truck before it is loaded. With `check_only`, only checks whether that is possible. */
post('/transport_order/update_traffic_transport', (call) => {
  const trip = findTrip(call, call.body.id)
  const plate = String(call.body.vehicle_plate_num ?? '').trim()
  if (!trip)
    return unknownTrip
  if (trafficStatusOf(trip) !== '待装货')
    return refuse(`运单${trafficStatusOf(trip)}，不能更换车辆`)
  if (!isPlate(plate))
    return refuse('请输入正确的车牌号')
  if (trips.find(other => other !== trip && other.plate === plate && isOnTheRoad(other)))
    return refuse(`${plate}有未完成的运单，不能使用`)
  if (call.body.check_only)
    return answer(null, '车辆合规')
  trip.plate = plate
  return answer(null, '更换成功')
})

/** On the older channel, the trip is cancelled at once. */
post('/transport_order/channel_traffic_transport', (call) => {
  const trip = findTrip(call, call.body.id)
  const reason = String(call.body.reason ?? '').trim()
  if (!trip)
    return unknownTrip
  if (trip.cargo.channel === 'ZUR' || trafficStatusOf(trip) !== '待装货')
    return refuse(`运单${trafficStatusOf(trip)}，不能取消`)
  if (!reason)
    return refuse('请输入取消运单原因')
  trip.cancelling = { ...pastDecision(), reason }
  return answer(null, '运单已取消')
})

// ---- The carriers' platform

const platformTrip = (call: UserCall) => {
  const trip = findTrip(call, call.body.id)
  return trip?.cargo.channel === 'ZUR' ? trip : undefined
}

/** A repeated call counts as the same request, unless the first one is refused. */
post('/zur-owner/waybill/cancel', (call) => {
  const trip = platformTrip(call)
  if (!trip)
    return unknownTrip
  const isPayable = !['支付中', '支付成功'].includes(settlementStatusOf(trip)!)
  const reason = String(call.body.cancelRemark ?? '')
  if (!isBeingCancelled(trip) && !isCancelled(trip))
    trip.cancelling = { ...isPayable ? decide('取消') : pastDecision('拒绝'), reason }
  return isPayable ? answer(null, '取消申请已提交') : refuse('运单已支付，不能取消')
})

function cancelResultOf({ cancelling }: Trip): ZurCancelResult {
  if (!cancelling)
    return { state: 'NOT_SUBMITTED' }
  const age = ageOf(cancelling)
  if (cancelling.outcome === '没有结果')
    return { state: 'UNKNOWN' }
  if (age < platformDelays.received)
    return { state: 'PENDING' }
  if (cancelling.outcome === '拒绝')
    return { state: 'REJECTED' }
  return age < platformDelays.done ? { state: 'ACCEPTED' } : { state: 'RESULT_CONFIRMED', projected: true, coordinationPending: age < platformDelays.released }
}

post('/zur-owner/waybill/cancel-result', (call) => {
  const trip = platformTrip(call)
  return trip ? answer({ projected: false, coordinationPending: false, conflict: false, ...cancelResultOf(trip) }) : unknownTrip
})

const canSign = (trip: Trip) => ['NOT_SUBMITTED', 'REMOTE_FAILED'].includes(signStateOf(trip)) && !trip.audit && !isBeingCancelled(trip)

const showUnsigned = (trip: Trip): ZurUnsignedWaybill & { create_time: number } => ({
  id: trip.id,
  no: platformNumber(trip)!,
  trafficOrderNum: tripNumber(trip),
  startAddress: trip.cargo.from.name,
  endAddress: trip.cargo.to.name,
  vehiclePlateNum: trip.plate,
  loadTime: trip.loaded?.time,
  unloadTime: trip.unloaded?.time,
  loadWeight: trip.loaded?.tons,
  unloadWeight: trip.unloaded?.tons,
  loadImg: trip.loaded?.slip,
  unloadImg: trip.unloaded?.slip,
  state: signStateOf(trip),
  conflict: false,
  hasAudit: trip.audit !== undefined,
  canSign: canSign(trip),
  create_time: trip.accepted,
})

post('/zur-owner/waybill/v2/unsigned-page', ({ company, body }) => {
  const waiting = ownTrips(company).filter(trip => trip.cargo.channel === 'ZUR' && trip.unloaded && !isCancelled(trip) && signStateOf(trip) !== 'RESULT_CONFIRMED')
  const { results, count } = pageOf(waiting.map(showUnsigned), body, {
    filters: { keywords: ({ no, trafficOrderNum, startAddress, endAddress, vehiclePlateNum }, words) => [no, trafficOrderNum, startAddress, endAddress, vehiclePlateNum].some(text => text?.includes(words)) },
  })
  return answer({ results, count })
})

const signResultOf = (trip: Trip): ZurSignResult => ({
  id: trip.id,
  no: platformNumber(trip)!,
  state: signStateOf(trip),
  conflict: false,
  audit: trip.audit !== undefined,
  sign: ['REMOTE_SUCCEEDED', 'RESULT_CONFIRMED'].includes(signStateOf(trip)),
})

post('/zur-owner/waybill/sign-result', (call) => {
  const trip = platformTrip(call)
  return trip ? answer(signResultOf(trip)) : unknownTrip
})

post('/zur-owner/waybill/sign', (call) => {
  const trip = platformTrip(call)
  if (!trip)
    return unknownTrip
  if (!trip.unloaded || !canSign(trip))
    return refuse('运单当前不可签收，请刷新结果', signResultOf(trip))
  if (!trip.loaded?.slip || !trip.unloaded.slip)
    return refuse('装卸货磅单缺失，请联系平台补齐', signResultOf(trip))
  trip.signing = decide('签收')
  trip.revision++
  return answer(signResultOf(trip), '签收已提交，处理中')
})

// ---- What drivers and the platform's staff do

const openDecisions = ({ cancelling, signing, payment }: Trip) => [cancelling, payment, signing].filter(one => one && (one.outcome === '没有结果' || ageOf(one) < platformDelays.released))

const settleOpen = (outcome: Decision['outcome']) => (trip: Trip) => {
  openDecisions(trip).forEach(one => Object.assign(one!, pastDecision(outcome)))
  trip.revision++
}

control('运单', {
  rows: () => trips.all(),
  title: trip => `${tripNumber(trip)} ${trip.plate} ${trip.cargo.goods_name}`,
  state: trip => [trafficStatusOf(trip), settlementStatusOf(trip), trip.cargo.channel === 'ZUR' && signStateOf(trip)].filter(Boolean).join('，'),
  actions: {
    装货: { when: trip => trafficStatusOf(trip) === '待装货', run: trip => load(trip) },
    卸货: { when: trip => trafficStatusOf(trip) === '待卸货', run: trip => unload(trip) },
    给出结果: { when: trip => openDecisions(trip).length > 0, run: settleOpen('通过') },
    拒绝: { when: trip => openDecisions(trip).length > 0, run: settleOpen('拒绝') },
    审核驳回: { when: trip => ['待支付', '审核中'].includes(settlementStatusOf(trip)!), question: '驳回原因', run: rejectTrip },
    恢复签收: { when: trip => trip.audit !== undefined, run: trip => Object.assign(trip, { audit: undefined, signing: undefined, revision: trip.revision + 1 }) },
    改磅单重量: { when: trip => ['待签收', '审核失败', '待支付', '支付失败'].includes(settlementStatusOf(trip)!), question: '卸货吨数', run: reweigh },
    退回付款: { when: trip => settlementStatusOf(trip) === '支付成功', question: '退回原因', run: returnMoney },
  },
})

function rejectTrip(trip: Trip, why: string) {
  trip.revision++
  if (trip.cargo.channel === 'ZUR')
    trip.audit = why
  else
    Object.assign(trip, { signing: pastDecision('拒绝'), risk: why, isVouched: false })
}

/** The driver's bank has refused the money. */
function returnMoney(trip: Trip, why: string) {
  if (trip.cargo.channel === 'LEGACY')
    book(give(trip.cargo.company_id, trip.payment!.driverAmount, '运费退回'))
  Object.assign(trip.payment!, pastDecision('拒绝', why))
  trip.revision++
}

/** Corrects the weight, which may happen while the shipper is looking at it. */
function reweigh(trip: Trip, tons: string) {
  trip.unloaded!.tons = Number(tons)
  trip.revision++
}
