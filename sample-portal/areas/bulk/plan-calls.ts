/*
 * Takes delivery plans from the seller's offer to completion and keeps the buyer's frozen money in
 * step with them. A changed plan gets a new freeze_amount, the sum the seller asks for; when the
 * buyer confirms, agree adjusts the frozen money and records the sum as agreed_amount. Completing
 * a plan adjusts it once more. Reading calls show each plan from the caller's side, and the last
 * calls count and sum the seller's contracts, plans and loads.
 */
import type { BulkSales, PlanWish, SellerGroupData, SellerStatisticsSummary } from '@/api/records/bulk-trade'
import { moment } from '../../clock'
import { sum } from '../../money'
import { answer, get, pageOf, post, refuse } from '../../portal'
import type { UserCall } from '../../portal'
import { newId } from '../../records'
import { whyHidden } from '../accounts/companies'
import { closingObstacles } from '../accounts/users'
import { accountOf, book, heldFor, hold, release } from '../funds/accounts'
import { planCost, tonsOf } from './amounts'
import { contracts } from './contracts'
import type { Contract } from './contracts'
import { amountIn, countsBy, isOn, isOwn, madeBy, workflow } from './workflow'
import type { Deal } from './workflow'
import { holdingFor, loads, loadsOf, shownPlan } from './loads'
import type { Load } from './loads'
import { createPlan, plans, purposeOf } from './plans'
import type { Plan } from './plans'
import { planSteps, statusOf } from './steps'

/** Freezes or releases money, so that exactly what the plan needs now is frozen. */
function adjustHold(plan: Plan): string | undefined {
  const [buyer, purpose] = [plan.buyer_org_id, purposeOf(plan)]
  // What the plan needs minus what is frozen for this purpose now. With 50000 needed and 42000
  // frozen, 8000 more are frozen; with 30000 needed, 12000 are released.
  const more = sum([holdingFor(plan).held, -heldFor(buyer, purpose)], yuan => yuan)
  return book(more > 0
    ? hold(buyer, more, purpose, `冻结发货计划${plan.plan_num}`)
    : release(buyer, -more, purpose, `解冻发货计划${plan.plan_num}`))
}

function agree(plan: Plan): string | undefined {
  const agreed = { agreed_amount: plan.freeze_amount }
  // Tried on a copy with the new sum, since holdingFor reckons from agreed_amount. The plan itself
  // takes the sum over only when the booking succeeded, so a failed one leaves the earlier
  // agreement in force.
  const problem = adjustHold({ ...plan, ...agreed })
  if (!problem)
    Object.assign(plan, agreed)
  return problem
}

function change(plan: Plan, { goods_price, plan_amount }: { goods_price?: unknown; plan_amount?: unknown }): string | undefined {
  const price = amountIn(goods_price)
  const tons = amountIn(plan_amount)
  const own = loadsOf(plan)
  if (!price || !tons)
    return price ? '请填写计划发货吨数' : '请填写价格设置'
  // Tons already sent set the lower limit: with 99 sent, 98 is refused and 99 accepted.
  if (tons < tonsOf(own))
    return `已发货${tonsOf(own)}吨，计划吨数不能更少`
  // Must precede planCost, which is given the plan with its new price and tons. agreed_amount and
  // the frozen money stay untouched until the buyer confirms.
  Object.assign(plan, { goods_price: price, plan_amount: tons })
  plan.freeze_amount = planCost(plan, own)
}

export const planWorkflow = workflow({
  noun: '发货计划',
  records: plans,
  steps: planSteps,
  work: {
    修改: change,
    // The values are converted before the comparison because the plan holds numbers. Without this
    // check an unchanged offer would have to be confirmed again.
    重新报价: (plan, payload) => amountIn(payload.goods_price) === plan.goods_price && amountIn(payload.plan_amount) === plan.plan_amount
      ? '价格和计划吨数都没有变化'
      : change(plan, payload),
    确认: agree,
    再次确认: agree,
    完成(plan) {
      plan.goods_completed_time = moment()
      // The copy is marked completed because holdingFor judges by the state. It keeps the id, so
      // the plan's loads are still found.
      return adjustHold({ ...plan, state: '已完成' })
    },
  },
  moved: { 确认: plan => plan.freeze_amount, 再次确认: plan => plan.freeze_amount },
})
const { call } = planWorkflow

/**
 * Anyone who isn't the seller gets the buyer's view, so access has to be checked with isOwn first.
 */
const showTo = (call: UserCall) => (plan: Plan) => shownPlan(plan, isOn('seller', call, plan) ? 'seller' : 'buyer')

post('/bulk_purchase_plan/add_bulk_purchase_plan', (call) => {
  const payload = call.body as PlanWish
  const contract = contracts.get(payload.contract_id)
  if (!contract || !isOn('seller', call, contract))
    return refuse('合同不存在')
  if (contract.state !== '进行中')
    return refuse(`合同${contract.state}，不能创建发货计划`)
  if (!accountOf(contract.seller_org_id))
    return refuse('您还未开通资金账户，开通后才能收款')
  const goods_price = amountIn(payload.goods_price)
  const plan_amount = amountIn(payload.plan_amount)
  if (!goods_price)
    return refuse('请填写价格设置')
  if (!plan_amount)
    return refuse('请填写计划发货吨数')
  const { goods_name, deliver_address, receive_address, goods_order_settlement_type, remark = '' } = payload
  if (!goods_name || !deliver_address || !receive_address || !['按实发', '按实收'].includes(goods_order_settlement_type))
    return refuse('发货计划填写不完整')
  const plan = createPlan(contract, { goods_name, goods_price, plan_amount, goods_order_settlement_type, deliver_address, receive_address, remark }, newId())
  return answer(shownPlan(plans.add(madeBy(call.user.name, plan)), 'seller'))
})

/** If the buyer has already agreed, they have to confirm a new price again. So a change is refused if the merchant's page still showed older statuses. */
const changePlan = call(plan => plan.state.startsWith('进行中') ? '重新报价' : '修改')
post('/bulk_purchase_plan/update_in_progress_plan', (userCall) => {
  const { id, seller_plan_status, buyer_plan_status } = userCall.body
  // The id may come as text or number, hence the comparison as text. An unknown plan skips both
  // status checks and is left to changePlan.
  const plan = plans.where(isOwn(userCall)).find(plan => String(plan.id) === String(id))
  if (plan && seller_plan_status && seller_plan_status !== statusOf(plan.state, 'seller'))
    return refuse(`发货计划已变为“${statusOf(plan.state, 'seller')}”，请核对后再修改`)
  // Here the seller's status gave no objection. If the page showed 待确认 for the buyer, they have
  // confirmed since; otherwise a new price is waiting for them.
  if (plan && buyer_plan_status && buyer_plan_status !== statusOf(plan.state, 'buyer'))
    return refuse(`${buyer_plan_status === '待确认' ? '买家已确认新的价格' : '同事已重新报价，等待买家确认'}，请核对后再修改`)
  return changePlan(userCall)
})
get('/bulk_purchase_plan/update_purchase_plan_cancel', call('取消'))
get('/bulk_purchase_plan/update_purchase_plan_completed', call('完成'))
get('/bulk_purchase_plan/update_purchase_plan_confirm', call('确认'))
get('/bulk_purchase_plan/update_purchase_plan_confirm_again', call('再次确认'))

get('/bulk_purchase_plan/get_bulk_purchase_plan', (call) => {
  const plan = plans.get(call.query.id)
  return plan && isOwn(call)(plan) ? answer(showTo(call)(plan)) : refuse(whyHidden(call.user, plan?.buyer_org_id, '发货计划'))
})

const ownPlans = (call: UserCall) => plans.where(isOwn(call)).map(showTo(call))

post('/bulk_purchase_plan/get_bulk_purchase_plan_page', call => pageOf(ownPlans(call), call.body))

const words = ['goods_name', 'plan_num', 'contract_num']
post('/bulk_purchase_plan/get_seller_bulk_purchase_plan_subscript', call => answer(countsBy(ownPlans(call), 'seller_plan_status', ['buyer_org', ...words], call.body)))
post('/bulk_purchase_plan/get_buyer_bulk_purchase_plan_subscript', call => answer(countsBy(ownPlans(call), 'buyer_plan_status', ['seller_org', ...words], call.body)))

/**
 * A completed plan stays open while one of its loads is unpaid. A plan that is neither running nor
 * has loads isn't open.
 */
const isOpen = (plan: Plan) => plan.state.startsWith('进行中') || loadsOf(plan).some(({ paid }) => paid === undefined)

closingObstacles.set('delivery plans', (_, own) =>
  plans.find(plan => (own.includes(plan.seller_org_id) || own.includes(plan.buyer_org_id)) && isOpen(plan)) && '您还有未结束的发货计划，暂时不能注销')

/** Whether the caller sells this, and with this price type if one is given. */
const isSold = (call: UserCall, { price_type }: Partial<BulkSales>) => (deal: Contract | Plan | Load) =>
  isOn('seller', call, deal) && (!price_type || deal.price_type === price_type)

post('/bulk_contract/get_group_data', (call) => {
  // Judged by the seller's status, because a state such as 进行中/待确认 isn't itself equal to 进行中.
  const isRunning = (deal: Deal) => statusOf(deal.state, 'seller') === '进行中'
  const running = contracts.where(isSold(call, call.body)).filter(isRunning)
  return answer({
    contract_number: running.length,
    plan_number: plans.where(isSold(call, call.body)).filter(isRunning).length,
    buyer_number: new Set(running.map(contract => contract.buyer_org_id)).size,
  } satisfies SellerGroupData)
})

get('/bulk_business_statistics/get_seller_statistics_summary', (call) => {
  const sold = loads.where(isSold(call, call.query))
  // Tons and number cover each load sold, while the money comes from earned, which is set only on
  // settled loads.
  return answer({ send_amount: tonsOf(sold), send_number: sold.length, settlement_price: sum(sold, ({ earned }) => earned) } satisfies SellerStatisticsSummary)
})
