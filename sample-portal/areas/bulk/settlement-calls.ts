/*
 * Lets a seller combine delivered loads into a settlement, which the buyer then confirms and pays
 * or rejects, and which the seller may submit again after a rejection. The shared workflow checks
 * the side and the state before it runs pay or the resubmission here. A load belongs to a
 * settlement through its settlement_id, and totals are worked out from the loads by billOf
 * whenever they are needed. The remaining endpoints show settlements to the two sides, for the
 * seller in groups.
 */
import type { BulkSettlementDetail, SellerSettlementGroup, SettlementWish } from '@/api/records/bulk-trade'
import { sum } from '../../money'
import { answer, get, pageOf, post, refuse } from '../../portal'
import type { UserCall } from '../../portal'
import { newId } from '../../records'
import { whyHidden } from '../accounts/companies'
import { book, give, heldFor, release, take } from '../funds/accounts'
import { billOf } from './amounts'
import { isOn, isOwn, madeBy, personOf, workflow } from './workflow'
import { holdingFor, isReady, loads, loadsOf, shownLoad } from './loads'
import type { Load } from './loads'
import { plans, purposeOf } from './plans'
import { createSettlement, loadsIn, settlements, shownLoadsIn, shownSettlement } from './settlements'
import type { Settlement } from './settlements'
import { settlementSteps } from './steps'

/** What is wrong with a settlement, or with the total that the seller saw. */
function findProblem(chosen: Load[], { paid_reduce_price = 0, seller_trade_actual_price }: Partial<SettlementWish>): string | undefined {
  if (!chosen.length)
    return '请选择要结算的项'
  if (!Number.isFinite(Number(paid_reduce_price)))
    return '请输入正确的抹零金额'
  const { forSeller } = billOf(chosen, paid_reduce_price)
  if (forSeller < 0)
    return '抹零金额不能大于结算金额'
  // A total is compared only if the client sent one. It catches loads or prices that changed after
  // the page was opened: a submitted "1000" against a bill of 988 is refused, and the message
  // names 988.
  if (seller_trade_actual_price !== undefined && Number(seller_trade_actual_price) !== forSeller)
    return `结算金额应为${forSeller}元，请刷新后重新提交`
}

const chosenBy = (ids: unknown, from: Load[]) => {
  // Ids are compared as text and duplicates collapse. One unknown id spoils the whole choice:
  // ["4", 4, 9] with only load 4 available wants two and finds one, so the result is undefined. No
  // ids at all give an empty list.
  const wanted = new Set((Array.isArray(ids) ? ids : []).map(String))
  const found = from.filter(({ id }) => wanted.has(String(id)))
  return found.length === wanted.size ? found : undefined
}

/** Releases the money that is frozen for these loads and pays the seller, or changes nothing at all. */
function pay(settlement: Settlement): string | undefined {
  const own = loadsIn(settlement)
  const { shares, fromBuyer, forSeller } = billOf(own, settlement.paid_reduce_price)
  // These are copies with the payment filled in, used to work out what must stay frozen
  // afterwards. The real loads stay untouched until the booking has succeeded.
  const paid = new Map(own.map((load, i) => [load.id, { ...load, ...shares[i] }]))
  const { buyer_org_id, seller_org_id, order_num } = settlement
  // The Set visits a plan once even if several of its loads are settled; otherwise the same
  // difference would be released twice.
  const freed = [...new Set(own.map(load => load.plan_id))].map((id) => {
    const plan = plans.get(id)!
    const { held } = holdingFor(plan, loadsOf(plan).map(load => paid.get(load.id) ?? load))
    // If 1000 yuan are frozen and the plan still needs 400 after this payment, 600 are released.
    const less = sum([heldFor(buyer_org_id, purposeOf(plan)), -held], yuan => yuan)
    return release(buyer_org_id, less, purposeOf(plan), `结算单${order_num}解冻`)
  })
  const problem = book(...freed, take(buyer_org_id, fromBuyer, `结算单${order_num}煤款`), give(seller_org_id, forSeller, `结算单${order_num}煤款`))
  if (!problem)
    own.forEach((load, i) => Object.assign(load, shares[i]))
  // A returned reason makes the workflow refuse the step, so the settlement keeps its state;
  // undefined lets it go on.
  return problem
}

export const settlementWorkflow = workflow({
  noun: '结算单',
  records: settlements,
  steps: settlementSteps,
  work: {
    确认结算: pay,
    // The choice is made from the settlement's present loads, so a resubmission can drop loads but
    // not add any. Without ids it keeps them all.
    重新提交(settlement, payload) {
      const before = loadsIn(settlement)
      const chosen = payload.ids ? chosenBy(payload.ids, before) : before
      if (!chosen)
        return '所选运单不在这张结算单里，请刷新后重试'
      const problem = findProblem(chosen, payload)
      if (problem)
        return problem
      // Loads are let go only after the checks, because a refused step must change nothing.
      before.filter(load => !chosen.includes(load)).forEach(load => load.settlement_id = undefined)
      const { paid_reduce_price = settlement.paid_reduce_price, remark = settlement.remark } = payload
      Object.assign(settlement, { paid_reduce_price: Number(paid_reduce_price), remark })
    },
  },
  moved: { 确认结算: settlement => billOf(loadsIn(settlement), settlement.paid_reduce_price).fromBuyer },
})

const { call } = settlementWorkflow

/**
 * The sides come from the first load, so the caller must pass loads of one seller and one buyer.
 * Without a person the list must not be empty, as the default reads chosen[0] before findProblem
 * can refuse it.
 */
export function submit(chosen: Load[], payload: Partial<SettlementWish>, person = personOf('seller', chosen[0]!)) {
  const problem = findProblem(chosen, payload)
  if (problem)
    return refuse(problem)
  const { seller_org_id, buyer_org_id, price_type } = chosen[0]!
  const settlement = settlements.add(madeBy(person, createSettlement({ seller_org_id, buyer_org_id, price_type, paid_reduce_price: Number(payload.paid_reduce_price ?? 0), remark: payload.remark ?? '' }, newId())))
  // This link must be set before the answer is built, since shownSettlement finds the loads by it
  // and reads the first one.
  chosen.forEach(load => load.settlement_id = settlement.id)
  return answer(shownSettlement(settlement), '提交成功')
}

post('/bulk_settlement/add_settlement', (call) => {
  const { ids, buyer_org_id } = call.body
  const ready = loads.where(load => isOn('seller', call, load) && String(load.buyer_org_id) === String(buyer_org_id) && isReady(load))
  const chosen = chosenBy(ids, ready)
  return chosen?.length ? submit(chosen, call.body, call.user.name) : refuse('所选运单中有的已经结算，请重新选择')
})

post('/bulk_settlement/update_reject_settlement', call('重新提交'))
get('/bulk_settlement/update_settlement_confirm', call('确认结算'))
get('/bulk_settlement/update_settlement_reject', call('驳回结算'))

get('/bulk_settlement/get_settlement_detail', (call) => {
  const settlement = settlements.get(call.query.id)
  return settlement && isOwn(call)(settlement)
    ? answer({ bulkSettlement: shownSettlement(settlement), detailed: shownLoadsIn(settlement) } satisfies BulkSettlementDetail)
    : refuse(whyHidden(call.user, settlement?.buyer_org_id, '结算单'))
})

post('/bulk_settlement/get_buyer_settlement_page', (call) => {
  const own = settlements.where(one => isOn('buyer', call, one)).map(shownSettlement)
  return pageOf(own, call.body, { filters: { org_name: (one, words) => one.seller_org.includes(words) } })
})

/** A seller's loads and settlements, grouped by buyer, price type and tab of the list. */
function groupsOf(call: UserCall) {
  const sold = loads.where(load => isOn('seller', call, load)).map(shownLoad)
  const billed = settlements.where(one => isOn('seller', call, one)).map(shownSettlement)
  const pairs = new Map(sold.map(({ buyer_org_id, seller_org_id, buyer_org, price_type }) => [`${buyer_org_id} ${price_type}`, { buyer_org_id, seller_org_id, org_name: buyer_org, price_type }]))
  // The first two tabs hold loads and the last two hold settlements. A rejected settlement has the
  // state '待确认/已驳回', whose seller part puts it under '待确认'.
  return [...pairs].flatMap(([pair, parties]) => (['不可结算', '待结算', '待确认', '已结算'] as const).flatMap((tab) => {
    const isTheirs = (one: { buyer_org_id: unknown; price_type: string }) => one.buyer_org_id === parties.buyer_org_id && one.price_type === parties.price_type
    const detailed = ['不可结算', '待结算'].includes(tab) ? sold.filter(load => isTheirs(load) && load.settle_status === tab) : []
    const settlement = billed.filter(one => isTheirs(one) && one.seller_confirm_status === tab).reverse()
    const group: SellerSettlementGroup = { id: `${pair} ${tab}`, ...parties, confirm_status: tab === '不可结算' ? '未结算' : tab, detailed, settlement }
    // The newest time in the group, compared as text. An empty group has none and is left out.
    const create_time = [...detailed, ...settlement].map(one => String(one.create_time)).sort().at(-1)
    return create_time ? [{ ...group, tab, create_time }] : []
  }))
}

post('/bulk_settlement/get_seller_settlement_page', call => pageOf(groupsOf(call), call.body, {
  filters: {
    org_id: (group, id) => String(group.seller_org_id) === String(id),
    // This compares the tab and not confirm_status, because '不可结算' is shown as '未结算' in the group.
    confirm_status: (group, tab) => group.tab === tab,
  },
  show: ({ tab, create_time, ...group }) => group,
}))
