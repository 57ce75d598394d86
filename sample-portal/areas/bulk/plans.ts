/*
 * Builds delivery plans from a contract's terms and the seller's input, and fills the collection
 * with sample plans in various states. createPlan returns a plan that still awaits the buyer; the
 * sample code then replays what followed, such as the buyer's agreement and a later price change.
 * The frozen money is booked outside the plan and found again by the text from purposeOf, so a
 * hold and its release must use the same text.
 */
import type { DeliveryPlan } from '@/api/records/bulk-trade'
import { moment } from '../../clock'
import { collection } from '../../records'
import { goods } from '../coal/goods'
import { addressOf, companies } from '../accounts/companies'
import { bookPast, give, hold } from '../funds/accounts'
import { planCost } from './amounts'
import { contracts, numberOf, termsOf } from './contracts'
import type { Contract } from './contracts'
import { entry, personOf } from './workflow'
import type { Deal } from './workflow'

/** Fields that are calculated from the plan's loads and not stored. */
type FromLoads = 'send_amount' | 'send_number' | 'send_time' | 'lock_amount' | 'settlement_price' | 'residue_freeze_amount'

/**
 * The two status fields of DeliveryPlan give way to the single state of Deal, from which statusOf
 * reads the status for either side.
 */
export type Plan = Omit<DeliveryPlan, 'seller_plan_status' | 'buyer_plan_status' | FromLoads> & Deal & {
  contract_id: number
  /** What the buyer has agreed to pay; another price or tonnage needs a new agreement. */
  agreed_amount: number
}

type Payload = Pick<Plan, 'goods_name' | 'goods_price' | 'plan_amount' | 'goods_order_settlement_type' | 'deliver_address' | 'receive_address' | 'remark'>

export function createPlan(contract: Contract, payload: Payload, id: number, daysAgo = 0): Plan {
  const terms = termsOf(contract)
  const create_time = moment(-60 * 24 * daysAgo)
  // Later entries win: the payload overrides terms of the same name, and the fields below override
  // both, so neither can set the id, state or agreed amount. planCost gets the same merge, so
  // freeze_amount belongs to the stored price and tonnage.
  return {
    ...terms,
    ...payload,
    id,
    plan_num: numberOf('FH', id, create_time),
    contract_id: contract.id,
    create_time,
    freeze_amount: planCost({ ...terms, ...payload }),
    agreed_amount: 0,
    state: '待确认',
    log: [entry(personOf('seller', contract), '提交发货计划', payload.remark, create_time)],
  }
}

/** The purpose for which the buyer's money is frozen. */
export const purposeOf = ({ id }: Pick<Plan, 'id'>) => `delivery plan ${id}`

export const plans = collection<Plan>('delivery plans', () => {
  const first: [id: number, contract: number, goods: number, tons: number, daysAgo: number, state: string, basis?: Plan['goods_order_settlement_type']][] = [
    [1, 101, 100222, 105, 62, '已完成'],
    [2, 102, 104952, 105, 55, '已完成'],
    [3, 103, 104952, 600, 12, '进行中'],
    [4, 103, 104952, 200, 6, '进行中/待确认'],
    [5, 103, 100222, 300, 1, '待确认'],
    [6, 105, 104952, 400, 9, '进行中', '按实收'],
    [7, 106, 102402, 330, 2, '待确认'],
    [8, 103, 102402, 100, 20, '已取消'],
  ]
  return first.map(([id, contract_id, goods_id, plan_amount, daysAgo, state, goods_order_settlement_type = '按实发']) => {
    const coal = goods.get(goods_id)!
    const contract = contracts.get(contract_id)!
    const plan = createPlan(contract, {
      goods_name: coal.goods_show_name,
      goods_price: coal.goods_price,
      plan_amount,
      goods_order_settlement_type,
      deliver_address: coal.address!,
      receive_address: addressOf(companies.get(contract.buyer_org_id)!),
      remark: '',
    }, id, daysAgo)
    const isAgreed = state !== '待确认' && state !== '已取消'
    if (isAgreed) {
      const when = moment(-60 * 24 * daysAgo + 100)
      plan.agreed_amount = plan.freeze_amount
      plan.log.unshift(entry(personOf('buyer', plan), '确认', '', when))
      // Each plan has its own deposit, so that the plans don't use up the buyer's other money.
      bookPast(`${purposeOf(plan)} confirmed`, when, give(plan.buyer_org_id, plan.agreed_amount, '银行转账充值'), hold(plan.buyer_org_id, plan.agreed_amount, purposeOf(plan), `冻结发货计划${plan.plan_num}`))
    }
    // This must follow the agreement above: agreed_amount keeps the amount at the old price while
    // freeze_amount takes the new one, which is why the buyer has to confirm again.
    if (state === '进行中/待确认') {
      plan.goods_price += 12
      plan.freeze_amount = planCost(plan)
      plan.log.unshift(entry(personOf('seller', plan), '重新报价', '坑口价上调，每吨加12元', moment(-400)))
    }
    // The state replaces the '待确认' from createPlan. Completion is eight days after creation: plan
    // 1 was created 62 days ago and completed 54 days ago.
    return { ...plan, state, ...state === '已完成' && { goods_completed_time: moment(-60 * 24 * (daysAgo - 8)) } }
  })
})
