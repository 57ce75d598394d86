import type { DeliveryPlan } from '@/api/records/bulk-trade'
import type { Fact } from '@/blocks/records/fact-list/facts'
import { sumText } from '@/utils/format-money'
import { known } from '@/utils/text'
import { formatDateByPattern } from '@/utils/time'

type Value = string | number | null | undefined

const fact = (label: string, value: Value): Fact => ({ label, value: known`${value}` })
const long = (label: string, value: Value): Fact => ({ ...fact(label, value), long: true })
const price = (label: string, yuan: Value) => fact(label, known`¥${yuan}`)
const money = (label: string, yuan: Value) => fact(label, sumText(yuan))
const time = (label: string, value: Value) => long(label, formatDateByPattern(value, 'YYYY-MM-DD HH:mm'))

/** What a plan's card tells at each of its states, as the seller or the buyer sees them. */
export function planFacts(plan: DeliveryPlan, side: 'seller' | 'buyer'): Fact[] {
  const status = plan[`${side}_plan_status`]
  const isRunning = status === '进行中'
  const isWaiting = status === '待确认'
  const isCompleted = status === '已完成'
  return [
    ...isRunning ? [fact('已发车', known`已发${plan.send_number}车`), time('最新发车', plan.send_time)] : [],
    side === 'seller' ? long('买家名称', plan.buyer_org) : long('卖家名称', plan.seller_org),
    long('合同编号', plan.contract_num),
    ...isCompleted ? [] : [long('商品名称', plan.goods_name), long('发货地址', plan.deliver_address), long('卸货地址', plan.receive_address)],
    ...isWaiting ? [fact('计划吨数', known`${plan.plan_amount}吨`)] : [],
    ...isCompleted ? [] : [price('单价', plan.goods_price), money('冻结金额', plan.freeze_amount)],
    ...isRunning ? [money('锁定金额', plan.lock_amount), money('已结算金额', plan.settlement_price), money('剩余金额', plan.residue_freeze_amount)] : [],
    ...isWaiting ? [time('创建时间', plan.create_time)] : [],
    ...isCompleted ? [time('完成时间', plan.goods_completed_time), fact('实际发货吨数', known`${plan.send_amount}吨`), price('结算单价', plan.goods_price), money('结算总价', plan.settlement_price)] : [],
  ]
}
