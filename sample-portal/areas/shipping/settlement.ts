import type { AdjustLog, FreightAdjustment, PayAnswer, PayPreview, SettlementCounts, SettlementGroup, SettlementOrder, SettlementStatus, SettlementWaybill, VoucherChange, ZurPayment } from '@/api/records/freight-network'
import { formatMoney } from '@/utils/format-money'
import { dayOf, moment, timeOf } from '../../clock'
import { cents, moneyText, sum, yuan } from '../../money'
import { answer, get, pageOf, post, refuse } from '../../portal'
import type { UserCall } from '../../portal'
import { collection, now } from '../../records'
import { book, take } from '../funds/accounts'
import { findPasswordProblem } from '../funds/passwords'
import { freightOf, ownTrips, pastDecision, payFor, paymentOf, platformDelays, platformNumber, settledFreightOf, settlementStatusOf, tripNumber } from './trips'
import type { Trip } from './trips'
import { shipperWallet } from './shippers'
import { decide, findTrip } from './waybills'

/** Paying for the freight: lists of the trips by status, and the two ways of paying. */

const countKeys: Record<SettlementStatus, keyof SettlementCounts> = {
  待签收: 'NoApplay',
  审核中: 'Applaying',
  审核失败: 'Rejected',
  待支付: 'NoPay',
  支付中: 'Paying',
  支付成功: 'PaySuccess',
  支付失败: 'PayFailed',
}

/** For these statuses, the list groups the trips by cargo. */
const byCargo: unknown[] = ['待签收', '待支付', '支付成功'] satisfies SettlementStatus[]

const isRisky = ({ risk, isVouched }: Trip) => risk !== undefined && !isVouched

const show = (trip: Trip): SettlementWaybill & { company_id: number } => ({
  id: String(trip.id),
  company_id: trip.cargo.company_id,
  transport_order_id: String(trip.cargo.id),
  paymentChannel: trip.cargo.channel,
  pay_status_transport: settlementStatusOf(trip) ?? '未支付',
  ...trip.cargo.channel === 'ZUR' && { zurPayment: paymentOf(trip) },
  risk_flag: isRisky(trip),
  risk_remark: trip.risk,
  pay_status_remark: trip.payment?.outcome === '拒绝' ? trip.payment.why : undefined,
  supplement_voucher_updated: trip.isVouched ?? false,
  supplement_voucher_uri: trip.vouchers,
  vehicle_plate_num: trip.plate,
  driver_user_name: trip.driver,
  driver_user_phone: trip.phone,
  goods_deliver_amount: trip.loaded?.tons,
  goods_deliver_pound_image_uri: trip.loaded?.slip,
  goods_receive_amount: trip.unloaded?.tons,
  goods_receive_pound_image_uri: trip.unloaded?.slip,
  goods_receive_time: trip.unloaded && timeOf(new Date(trip.unloaded.time)),
  traffic_order_num: tripNumber(trip),
  channel_order_id: platformNumber(trip),
  settlement_transport_price: settledFreightOf(trip),
  original_transport_price: yuan(freightOf(trip)),
  adjust_logs: trip.adjustments,
})

const statusTrips = ({ company }: UserCall, status: unknown, plate = '') =>
  ownTrips(company).filter(trip => trip.unloaded && settlementStatusOf(trip) === status && trip.plate.includes(plate.trim().toUpperCase()))

function group<Key, Item>(items: Item[], keyOf: (item: Item) => Key): Item[][] {
  const groups = new Map<Key, Item[]>()
  items.forEach(item => groups.set(keyOf(item), [...groups.get(keyOf(item)) ?? [], item]))
  return [...groups.values()]
}

const showCargo = (own: Trip[]): SettlementOrder => {
  const { id, channel, from, to, price, published } = own[0]!.cargo
  const isOnePrice = own.every(({ cargo }) => cargo.price === price)
  return {
    id: String(id),
    paymentChannel: channel,
    short_name_start_address: from.name,
    short_name_end_address: to.name,
    transport_price: isOnePrice ? price : undefined,
    goods_source_date: timeOf(new Date(published)),
    vehicle_count: own.length,
    queryError: false,
    transportTrafficList: own.map(show),
  }
}

post('/transport_order/zur/settlement/orders/page', (call) => {
  const sent = (field: string) => call.body.param?.find((entry: { field: string }) => entry.field === field)?.value
  const found = statusTrips(call, sent('status'), sent('keywords')).sort((a, b) => b.unloaded!.time - a.unloaded!.time)
  const rows = byCargo.includes(sent('status')) ? group(found, ({ cargo }) => cargo.id).map(showCargo) : found.map(show)
  const { results, count } = pageOf<SettlementOrder | SettlementWaybill>(rows, { page: call.body.page, size: call.body.size })
  return answer({ results, count })
})

post('/transport_order/zur/settlement/counts', call =>
  answer({
    ...Object.fromEntries(Object.entries(countKeys).map(([status, key]) => [key, statusTrips(call, status, call.body.keyword).length])),
    QueryFailed: 0,
  } satisfies SettlementCounts))

post('/transport_order/zur/settlement/groups', (call) => {
  const found = statusTrips(call, call.body.status).filter(({ cargo }) => String(cargo.id) === String(call.body.transportOrderId))
  return answer(group(found.sort((a, b) => b.unloaded!.time - a.unloaded!.time), ({ unloaded }) => dayOf(new Date(unloaded!.time))).map((own): SettlementGroup => ({
    goods_receive_date: dayOf(new Date(own[0]!.unloaded!.time)),
    goods_receive_time: timeOf(new Date(own[0]!.unloaded!.time)),
    vehicle_count: own.length,
    transportTrafficList: own.map(show),
  })))
})

// ---- Paying on the carriers' platform: users see the amounts first, and pay only if these haven't changed

const findAll = (call: UserCall, ids: unknown): Trip[] | undefined => {
  const found = Array.isArray(ids) ? ids.map(id => findTrip(call, id)) : []
  const isWhole = found.length > 0 && new Set(found).size === found.length
    && found.every(trip => trip?.cargo.channel === 'ZUR' && String(trip.cargo.id) === String(call.body.transportOrderId))
  return isWhole ? found as Trip[] : undefined
}

const dueFor = (own: Trip[]) => sum(own, trip => paymentOf(trip).expectedAmount)

/** Why the company's wallet can't pay for these trips. */
function findWalletProblem({ company }: UserCall, own: Trip[]): string | undefined {
  const wallet = shipperWallet.of(company!.id)
  if (wallet?.state === 'FROZEN')
    return '货主钱包已冻结，请联系平台核实'
  // Money that is being withdrawn can't be used.
  const usable = wallet && cents(wallet.availableBalance) - cents(wallet.ingWithdrawalAmount)
  return usable !== undefined && usable < cents(dueFor(own)) ? `货主钱包余额不足，扣除提现中的金额后可支付¥${moneyText(yuan(usable))}，请充值后再支付` : undefined
}

post('/zur-owner/waybill/v2/pay-preview', (call) => {
  const own = findAll(call, call.body.ids)
  if (!own || own.length > 100)
    return refuse('所选运单已变化，请刷新后重新选择')
  const blocked = own.map(paymentOf).find(({ canPay }) => !canPay)
  if (blocked)
    return refuse(blocked.blockReason ?? '所选运单暂不能支付', { code: 'NOT_ELIGIBLE' } satisfies PayPreview)
  const problem = findWalletProblem(call, own)
  if (problem)
    return refuse(problem, { code: 'NOT_ELIGIBLE' } satisfies PayPreview)
  own.forEach(trip => trip.previewed = now().getTime())
  return answer({ code: 'READY', items: own.map(paymentOf), totalAmount: moneyText(dueFor(own)) } satisfies PayPreview)
})

/** Each confirmation is carried out once, even if the request is repeated. */
const confirmations = collection<{ id: string; company: number; trips: number[] }>('freight confirmations')

post('/zur-owner/waybill/v2/pay', (call) => {
  const { confirmationId, items } = call.body as { confirmationId?: string; items?: ZurPayment[] }
  const own = findAll(call, items?.map(({ id }) => id))
  if (!own || !confirmationId)
    return refuse('所选运单已变化，请重新确认', { code: 'CONFIRMATION_CHANGED', items: [] } satisfies PayAnswer)
  const key = `${call.company!.id}-${confirmationId}`
  if (!confirmations.get(key)) {
    const isUnchanged = (item: ZurPayment, i: number) => {
      const { canPay, revision, expectedAmount } = paymentOf(own[i]!)
      return canPay && revision === item.revision && expectedAmount === item.expectedAmount
    }
    if (!items!.every(isUnchanged))
      return refuse('运单金额或状态已变化，未扣款，请重新确认', { code: 'CONDITION_CHANGED', items: own.map(paymentOf) } satisfies PayAnswer)
    const problem = findWalletProblem(call, own)
    if (problem)
      return refuse(problem, { code: 'NOT_ELIGIBLE', items: own.map(paymentOf) } satisfies PayAnswer)
    confirmations.add({ id: key, company: call.company!.id, trips: own.map(({ id }) => id) })
    own.forEach(trip => payFor(trip, decide('支付')))
  }
  return answer({ code: 'ACCEPTED', items: own.map(paymentOf) } satisfies PayAnswer, '支付已提交，请在列表查看结果')
})

/**
 * After a preview, the payment itself may get lost, and the app would keep the trip locked for ever. So after a while the
 * payment counts as failed, and the trip gets a new revision, so that a late payment is refused. Until then the trip counts
 * as unpaid, even if an earlier payment has failed.
 */
function resultOf(trip: Trip): ZurPayment {
  const state = paymentOf(trip)
  if (!state.canPay)
    return state
  if (trip.previewed !== undefined) {
    if (now().getTime() - trip.previewed < platformDelays.forgotten)
      return { ...state, effectivePayStatus: '待支付' }
    trip.previewed = undefined
    trip.revision++
  }
  return trip.payment ? paymentOf(trip) : { ...paymentOf(trip), effectivePayStatus: '支付失败', blockReason: '未收到支付申请，未扣款，可重新支付' }
}

post('/zur-owner/waybill/v2/pay-results', (call) => {
  const own = findAll(call, call.body.ids)
  return own ? answer({ items: own.map(resultOf) }) : refuse('运单不存在')
})

// ---- The older channel: the shipper applies, the platform's staff check, the company pays from its account

const legacyTrips = (call: UserCall): Trip[] | undefined => {
  const found = Array.isArray(call.body) ? call.body.map(({ id }) => findTrip(call, id)) : []
  return found.length > 0 && found.every(trip => trip?.cargo.channel === 'LEGACY') && new Set(found).size === found.length ? found as Trip[] : undefined
}

post('/transport_order/v2/traffic_pay_apply', (call) => {
  const own = legacyTrips(call)
  if (!own?.every(trip => ['待签收', '审核失败'].includes(settlementStatusOf(trip)!)))
    return refuse('运单状态已变化，请刷新后重试')
  if (own.some(isRisky))
    return refuse('风险运单不可参与审核，请处理风险运单')
  own.forEach(trip => trip.signing = decide('审核'))
  return answer(null, '申请成功，等待平台审核')
})

post('/transport_order/v2/traffic_pay', (call) => {
  const own = legacyTrips(call)
  if (!own?.every(trip => ['待支付', '支付失败'].includes(settlementStatusOf(trip)!)))
    return refuse('运单状态已变化，请刷新后重试')
  const holder = call.company!.id
  const freight = sum(own, settledFreightOf)
  const problem = findPasswordProblem(holder, call.body[0].pay_pwd)
    ?? book(take(holder, freight, `运费，${own.length}单`))
  if (problem)
    return refuse(problem)
  own.forEach(trip => payFor(trip, pastDecision()))
  return answer(null, `支付成功，共¥${formatMoney(freight)}`)
})

get('/transport_order/v2/get_transport_traffic', (call) => {
  const trip = findTrip(call, call.query.id)
  return trip ? answer(show(trip)) : refuse('运单不存在')
})

const isWeight = (value: unknown) => Number(value) > 0 && Number(value) <= 100

post('/transport_order/v2/update_traffic_order', (call) => {
  const trip = findTrip(call, call.body.id)
  const { goods_deliver_amount, goods_deliver_pound_image_uri, goods_receive_amount, goods_receive_pound_image_uri, supplement_voucher_uri } = call.body as VoucherChange
  if (!trip?.loaded || !trip.unloaded)
    return refuse('运单不存在')
  if (!['待签收', '审核失败', '待支付'].includes(settlementStatusOf(trip)!))
    return refuse(`运单${settlementStatusOf(trip)}，不能修改`)
  if (!isWeight(goods_deliver_amount) || !isWeight(goods_receive_amount))
    return refuse('请输入正确的吨数')
  if (!goods_deliver_pound_image_uri || !goods_receive_pound_image_uri || !supplement_voucher_uri)
    return refuse('请上传磅单和凭证')
  Object.assign(trip.loaded, { tons: Number(goods_deliver_amount), slip: goods_deliver_pound_image_uri })
  Object.assign(trip.unloaded, { tons: Number(goods_receive_amount), slip: goods_receive_pound_image_uri })
  Object.assign(trip, { vouchers: supplement_voucher_uri, isVouched: true, revision: trip.revision + 1 })
  return answer(null, '提交成功')
})

post('/transport_order/v2/update_traffic_transport_price', (call) => {
  const trip = findTrip(call, call.body.id)
  const { settlement_transport_price, fill_transport_price, debase, adjust_reason } = call.body as FreightAdjustment
  if (!trip || trip.cargo.channel !== 'LEGACY' || settlementStatusOf(trip) !== '待签收')
    return refuse('运单状态已变化，不能调整运费')
  const change = cents(fill_transport_price) - cents(debase)
  const changed = cents(settledFreightOf(trip)) + change
  if (!change || changed < 0 || changed !== cents(settlement_transport_price))
    return refuse('运费已变化，请刷新后重新调整')
  if (!adjust_reason?.trim())
    return refuse('请输入调整原因')
  trip.adjustments.push({
    create_time: moment(),
    type: change < 0 ? '扣杂' : '增补',
    debase: Number(debase),
    fill_transport_price: Number(fill_transport_price),
    amount: yuan(change),
    adjust_reason,
  } satisfies AdjustLog)
  return answer(null, '修改成功')
})
