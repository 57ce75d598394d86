/*
 * Registers controls with which one person can play seller and buyer for contracts, delivery
 * plans, loads and settlements. Rows come from the live collections, and the regular steps come
 * from the workflows' own actions, so they follow the same rules as the calls. Extra actions
 * create plans, requests and loads or submit a settlement. Where a step needs a payload, a small
 * function builds it from the one typed answer.
 */
import { control } from '../../control'
import { plateNumber } from '../../names'
import { Random } from '../../random'
import { newId } from '../../records'
import { goods } from '../coal/goods'
import { contractWorkflow } from './contract-calls'
import { contracts, createContract } from './contracts'
import type { Contract } from './contracts'
import { amountIn } from './workflow'
import { dispatch, loadWorkflow } from './load-calls'
import { isReady, loads, loadsOf } from './loads'
import { planWorkflow } from './plan-calls'
import { createPlan, plans } from './plans'
import type { Plan } from './plans'
import { settlementWorkflow, submit } from './settlement-calls'
import { settlements, shownSettlement } from './settlements'

/** Controls for both sides, from the first request to the last payment. */

/** A plan as the seller would write it: like the contract's last one, or else for the seller's first coal. */
function planFor(contract: Contract, tons: string) {
  const last = plans.where(plan => plan.contract_id === contract.id).at(-1)
  // Needed just for a contract without plans. Then the seller must have an entry in goods, because
  // its name, price and address are read without a check.
  const coal = goods.find(one => one.supplier_id === contract.seller_org_id)!
  return plans.add(createPlan(contract, {
    goods_name: last?.goods_name ?? coal.goods_show_name,
    goods_price: last?.goods_price ?? coal.goods_price,
    plan_amount: amountIn(tons) ?? 100,
    goods_order_settlement_type: '按实发',
    deliver_address: last?.deliver_address ?? coal.address!,
    receive_address: last?.receive_address ?? contract.buyer_org,
    remark: '',
  }, newId()))
}

control('大宗合同', {
  rows: contracts.all,
  title: contract => `${contract.contract_num} ${contract.buyer_org}，${contract.goods_type}${contract.purchase_amount}吨`,
  state: contract => contract.state,
  actions: {
    ...contractWorkflow.actions(),
    卖家提交发货计划: { when: contract => contract.state === '进行中', question: '计划吨数，留空为100吨', run: planFor },
    买家再发一份意向: { run: contract => contracts.add(createContract(contract, newId())) },
  },
})

/**
 * Only the price is typed, but the plan's change step refuses a payload without tons, so the
 * present amount goes along.
 */
const newPrice = (goods_price: string, { plan_amount }: Plan) => ({ goods_price, plan_amount })

control('大宗发货计划', {
  rows: plans.all,
  title: plan => `${plan.plan_num} ${plan.buyer_org}，${plan.goods_name}${plan.plan_amount}吨`,
  state: plan => plan.state,
  actions: {
    ...planWorkflow.actions({ 修改: ['新单价（元/吨）', newPrice], 重新报价: ['新单价（元/吨）', newPrice] }),
    卖家装货: {
      when: plan => planWorkflow.isPossible('装货', plan),
      question: '净重（吨），留空为33吨',
      // The number of loads seeds the plate, so each new load starts from another seed: with 22
      // loads it is "truck 22". The weight goes in as text since dispatch converts it itself.
      run: (plan, tons) => dispatch(plan, { vehicle_plate_num: plateNumber(new Random(`truck ${loads.all().length}`)), goods_deliver_amount: tons || '33', goods_deliver_pound_image_uri: '' }, '司磅员'),
    },
    卖家提交结算: { when: plan => loadsOf(plan).some(isReady), run: plan => submit(loadsOf(plan).filter(isReady), {}) },
  },
})

control('大宗运单', {
  rows: loads.all,
  title: load => `${load.order_num} ${load.vehicle_plate_num} ${load.goods_deliver_amount}吨`,
  state: load => `${load.buyer_org}，${load.state}`,
  actions: loadWorkflow.actions({ 卸货: ['净重（吨），留空为装车净重', (tons, load) => ({ goods_receive_amount: tons || load.goods_deliver_amount })] }),
})

// For a new submission, an empty answer yields a payload without paid_reduce_price, so that the
// amount set earlier stays.
control('大宗结算单', {
  rows: settlements.all,
  title: one => `${one.order_num} ${shownSettlement(one).buyer_org}，￥${shownSettlement(one).buyer_trade_actual_price}`,
  state: one => one.state,
  actions: settlementWorkflow.actions({ 重新提交: ['抹零金额（元），留空则不变', yuan => yuan ? { paid_reduce_price: yuan } : {}] }),
})
