/*
 * Keeps the buyers' evaluations of received goods and answers the requests to list, add and change
 * them. Input from a buyer goes through readForm, which limits it and decides whether the
 * evaluation is folded. Folded ones are kept out of the main public list and have a second one of
 * their own. An evaluation belongs to one detail bill, and adding it also marks that bill as
 * evaluated.
 */
import type { ChangedEvaluation, Evaluation, NewEvaluation } from '@/api/records/evaluations'
import { control } from '../../control'
import { answer, pageOf, post, refuse, visitor } from '../../portal'
import { collection, now } from '../../records'
import { firstEvaluations, subjectOf } from './first-evaluations'
import type { OwnEvaluation } from './records'
import { billState } from './states'
import { findOwnBill } from './detail-bills'
import { goods } from '../coal/goods'
import { isOwn, orders } from './sale-orders'

export const evaluations = collection<OwnEvaluation>('evaluations', () => firstEvaluations())

/** Adds the present data of the goods, which the list of the user's own evaluations shows. */
function show({ folded, ...evaluation }: OwnEvaluation): Evaluation {
  // Goods that no longer exist leave these fields undefined instead of failing. The flag folded is
  // taken out and not sent to the app.
  const one = goods.get(evaluation.goods_id)
  const { goods_show_name, goods_price, calorific_value, picture_product_urls } = one ?? {}
  return { ...evaluation, goods: { goods_show_name, goods_price, calorific_value, picture_product_urls } }
}

post('/evaluate/get_effective_evaluate_buyer_page', visitor(({ body }) => pageOf(evaluations.where(one => !one.folded), body, { show })))
post('/evaluate/get_invalid_evaluate_buyer_page', visitor(({ body }) => pageOf(evaluations.where(one => one.folded), body, { show })))

// Colleagues see each other's evaluations. Without the check for a company, a user who has none
// would match every evaluation that has no company either. Folded ones are included.
post('/evaluate/get_evaluate_buyer_page', ({ user, company, body }) =>
  pageOf(evaluations.where(one => one.buyer_id === user.id || (company !== undefined && one.buyer_org_id === company.id)), body, { show }))

/**
 * Compared as text, so that the id may be a number or a string.
 */
const evaluationOf = (bill: unknown) => evaluations.find(one => String(one.goods_detailed_order_id) === String(bill))

// The answer is null both for a bill that isn't the caller's and for one without an evaluation.
post('/evaluate/get_evaluate_by_order', (call) => {
  const bill = findOwnBill(call, call.body.goods_detailed_order_id)
  const found = bill && evaluationOf(bill.id)
  return answer(found ? show(found) : null)
})

/**
 * Brings any input to a whole number from 0 to 5: 4.6 gives 5, 7 gives 5, -1 gives 0, and text
 * that isn't a number gives 0.
 */
const stars = (value: unknown) => Math.max(0, Math.min(5, Math.round(Number(value)) || 0))

/** The fields that a buyer may set. Very short texts without a picture or video are folded, since they tell others nothing. */
function readForm({ goods_quality_degree, service_attitude_degree, description_degree, evaluate_comment, evaluation_images, evaluation_video }: ChangedEvaluation | NewEvaluation) {
  // Trimmed before it is cut to 200 characters, so spaces at the start don't use up the length or
  // keep a short text from being folded.
  const comment = String(evaluate_comment ?? '').trim().slice(0, 200)
  // The addresses come as one text with commas. Empty parts are dropped before counting, and at
  // most nine remain.
  const pictures = String(evaluation_images ?? '').split(',').filter(Boolean).slice(0, 9).join(',')
  return {
    goods_quality_degree: stars(goods_quality_degree),
    service_attitude_degree: stars(service_attitude_degree),
    description_degree: stars(description_degree),
    evaluate_comment: comment,
    evaluation_images: pictures,
    evaluation_video: String(evaluation_video ?? ''),
    folded: comment.length < 4 && !pictures && !evaluation_video,
  }
}

post('/evaluate/add_evaluate_buyer', (call) => {
  const bill = findOwnBill(call, call.body.goods_detailed_order_id)
  if (!bill)
    return refuse('明细单不存在')
  // Checked before the state, so that a second attempt is told that the evaluation exists, not
  // that the goods haven't been received.
  if (evaluationOf(bill.id))
    return refuse('您已经评价过了')
  if (billState(bill) !== '待评价')
    return refuse('收货后才能评价')
  // The fields from the bill come after the form and win over it. The buyer is taken from the
  // call, never from the request's body.
  evaluations.add({
    ...readForm(call.body),
    ...subjectOf(bill),
    buyer_id: call.user.id,
    create_time: now().getTime(),
  })
  bill.evaluate_time = now().getTime()
  return answer(null, '评价成功')
})

post('/evaluate/update_evaluate_buyer', (call) => {
  const evaluation = evaluations.get(call.body.id)
  // The right to change an evaluation follows from its order, so whoever may see the order as
  // their own may edit it.
  const order = orders.get(evaluation?.goods_order_id)
  if (!evaluation || !order || !isOwn(call)(order))
    return refuse('评价不存在')
  // Only the form's fields are overwritten; the buyer, the bill and the time of creation stay.
  // Folding is decided anew from the changed text and pictures.
  Object.assign(evaluation, readForm(call.body))
  return answer(null, '评价成功')
})

// Folding by hand changes only the flag, so the evaluation moves between the two public lists
// without losing anything.
control('评价', {
  rows: () => evaluations.all(),
  title: one => `${one.buyer_org}：${one.evaluate_comment || '（没有文字）'}`,
  state: one => `${one.goods_show_name}${one.folded ? '，已折叠' : ''}`,
  actions: {
    折叠: { when: one => !one.folded, run: one => evaluations.change(one.id, { folded: true }) },
    展开: { when: one => one.folded, run: one => evaluations.change(one.id, { folded: false }) },
  },
})
