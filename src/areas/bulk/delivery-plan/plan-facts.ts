/*
 * Turns a delivery plan into the labelled rows of its card. Three small helpers format wide texts,
 * prices and times, and `planFacts` joins the rows that suit the plan's status.
 */
import type { DeliveryPlan } from '@/api/records/bulk-trade'
import type { DetailRow, Value } from '@/blocks/records/detail-rows/detail-rows'
import { detailRow, sumRow } from '@/blocks/records/detail-rows/detail-rows'
import { formatDateByPattern } from '@/utils/time'

const long = (label: string, value: Value): DetailRow => ({ ...detailRow(label, value), long: true })
const price = (label: string, yuan: Value) => detailRow(label, yuan, { before: '¥' })
const time = (label: string, value: Value) => long(label, formatDateByPattern(value, 'YYYY-MM-DD HH:mm'))

/** The details on the card of a plan. They depend on its status for the seller or the buyer. */
export function planFacts(plan: DeliveryPlan, side: 'seller' | 'buyer'): DetailRow[] {
  // Each side has its own status field, so the same plan can show different rows to seller and
  // buyer.
  const status = plan[`${side}_plan_status`]
  const isRunning = status === '进行中'
  const isWaiting = status === '待确认'
  const isCompleted = status === '已完成'
  // The order of the spreads is the order on the card. A status that is none of the three, such as
  // 已取消, still gets the goods, addresses, price and frozen amount, because those rows are left out
  // for 已完成 alone.
  return [
    ...isRunning ? [detailRow('已发车', plan.send_number, { before: '已发', unit: '车' }), time('最新发车', plan.send_time)] : [],
    side === 'seller' ? long('买家名称', plan.buyer_org) : long('卖家名称', plan.seller_org),
    long('合同编号', plan.contract_num),
    ...isCompleted ? [] : [long('商品名称', plan.goods_name), long('发货地址', plan.deliver_address), long('卸货地址', plan.receive_address)],
    ...isWaiting ? [detailRow('计划吨数', plan.plan_amount, { unit: '吨' })] : [],
    ...isCompleted ? [] : [price('单价', plan.goods_price), sumRow('冻结金额', plan.freeze_amount)],
    ...isRunning ? [sumRow('锁定金额', plan.lock_amount), sumRow('已结算金额', plan.settlement_price), sumRow('剩余金额', plan.residue_freeze_amount)] : [],
    ...isWaiting ? [time('创建时间', plan.create_time)] : [],
    ...isCompleted ? [time('完成时间', plan.goods_completed_time), detailRow('实际发货吨数', plan.send_amount, { unit: '吨' }), price('结算单价', plan.goods_price), sumRow('结算总价', plan.settlement_price)] : [],
  ]
}
