/*
 * Handles the loads that go from seller to buyer under a delivery plan. dispatch, used by the
 * seller's call and by the controls, first moves the plan through its loading step and then stores
 * a load with the plan's terms. Unloading runs through loadWorkflow and ends in unload. The other
 * calls read the loads that isOwn admits, in the form shownLoad gives them.
 */
import type { LoadingNote } from '@/api/records/bulk-trade'
import { answer, get, pageOf, post, refuse } from '../../portal'
import { filterRows } from '../../query'
import { newId } from '../../records'
import { whyHidden } from '../accounts/companies'
import { amountIn, isOn, isOwn, madeBy, workflow } from './workflow'
import { createLoad, loads, shownLoad, unload } from './loads'
import { planWorkflow } from './plan-calls'
import { plans } from './plans'
import type { Plan } from './plans'
import { loadSteps, statusOf } from './steps'

export const loadWorkflow = workflow({
  noun: '运单',
  records: loads,
  steps: loadSteps,
  work: {
    卸货(load, note) {
      // Weights are converted here. A net weight that is missing or zero ends the step before
      // unload touches the record, while gross and tare may be absent.
      const goods_receive_amount = amountIn(note.goods_receive_amount)
      if (!goods_receive_amount)
        return '请填写净重'
      unload(load, {
        goods_receive_amount,
        goods_receive_gross: amountIn(note.goods_receive_gross),
        goods_receive_tare: amountIn(note.goods_receive_tare),
        goods_receive_time: note.goods_receive_time,
        goods_receive_pound_image_uri: note.goods_receive_pound_image_uri ?? '',
      })
    },
  },
})

const { call } = loadWorkflow

export function dispatch(plan: Plan, note: Omit<LoadingNote, 'plan_id' | 'price_type'>, person: string) {
  const goods_deliver_amount = amountIn(note.goods_deliver_amount)
  if (!note.vehicle_plate_num || !goods_deliver_amount)
    return refuse(goods_deliver_amount ? '请填写车牌号' : '请填写净重')
  // Taken only after the note has passed, because it may change the plan. If it fails, no load is
  // stored; a plan the buyer has yet to confirm gets a clearer reason than the general refusal.
  const moved = planWorkflow.take('装货', plan, person)
  if (!moved.ok)
    return statusOf(plan.state, 'buyer') === '待确认' ? refuse('买家还没有确认发货计划，暂时不能装货') : moved
  const load = createLoad(plan, {
    vehicle_plate_num: note.vehicle_plate_num,
    driver_name: note.driver_name,
    driver_phone: note.driver_phone,
    goods_deliver_amount,
    goods_deliver_gross: amountIn(note.goods_deliver_gross),
    goods_deliver_tare: amountIn(note.goods_deliver_tare),
    goods_deliver_time: note.goods_deliver_time,
    goods_deliver_pound_image_uri: note.goods_deliver_pound_image_uri ?? '',
  }, newId())
  return answer(shownLoad(loads.add(madeBy(person, load))), moved.msg)
}

post('/bulk_purchase_detailed/add_bulk_purchase_detailed', (call) => {
  const plan = plans.get(call.body.plan_id)
  return plan && isOn('seller', call, plan) ? dispatch(plan, call.body, call.user.name) : refuse('发货计划不存在')
})

post('/bulk_purchase_detailed/update_receive_detailed', call('卸货'))

get('/bulk_purchase_detailed/get_bulk_purchase_detailed', (call) => {
  const load = loads.get(call.query.id)
  return load && isOwn(call)(load) ? answer(shownLoad(load)) : refuse(whyHidden(call.user, load?.buyer_org_id, '运单'))
})

post('/bulk_purchase_detailed/get_bulk_purchase_detailed_page', call => pageOf(loads.where(isOwn(call)).map(shownLoad), call.body))

post('/bulk_purchase_detailed/get_bulk_purchase_detailed_list', (call) => {
  // Each field of the body becomes a condition on the shown load, so the derived statuses can be
  // asked for as well.
  const wanted = Object.entries(call.body).map(([field, value]) => ({ field, value }))
  return answer(filterRows(loads.where(isOwn(call)).map(shownLoad), wanted))
})
