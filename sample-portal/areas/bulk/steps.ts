/** Bulk trade: a merchant and a company sign a contract; the coal is delivered by plan, load by load, and then settled. */

export type Side = 'seller' | 'buyer'

export interface Step {
  by: Side
  /** The states before and after the step: the seller's status, then "/" and the buyer's status if it is different. */
  from: readonly string[]
  to: string
  /** The message after the step, to which some steps add an amount. */
  done: string
  /** Not logged here, because another record's log contains it. */
  unlogged?: true
}

export const contractSteps = {
  签约: { by: 'seller', from: ['待签约'], to: '进行中', done: '提交成功' },
  取消: { by: 'seller', from: ['待签约'], to: '已取消', done: '合同已取消' },
  完成: { by: 'seller', from: ['进行中'], to: '已完成', done: '合同已完成' },
} satisfies Record<string, Step>

export const planSteps = {
  修改: { by: 'seller', from: ['待确认'], to: '待确认', done: '修改成功' },
  取消: { by: 'seller', from: ['待确认'], to: '已取消', done: '发货计划已取消' },
  确认: { by: 'buyer', from: ['待确认'], to: '进行中', done: '确认成功，已冻结' },
  装货: { by: 'seller', from: ['进行中'], to: '进行中', done: '提交成功', unlogged: true },
  重新报价: { by: 'seller', from: ['进行中', '进行中/待确认'], to: '进行中/待确认', done: '修改成功，等待买家确认' },
  再次确认: { by: 'buyer', from: ['进行中/待确认'], to: '进行中', done: '确认成功，冻结资金已更新为' },
  完成: { by: 'seller', from: ['进行中', '进行中/待确认'], to: '已完成', done: '发货计划已完成' },
} satisfies Record<string, Step>

export const loadSteps = {
  卸货: { by: 'buyer', from: ['待卸货'], to: '已卸货/已收货', done: '提交成功' },
} satisfies Record<string, Step>

export const settlementSteps = {
  确认结算: { by: 'buyer', from: ['待确认'], to: '已结算/已确认', done: '操作成功，已支付' },
  驳回结算: { by: 'buyer', from: ['待确认'], to: '待确认/已驳回', done: '操作成功' },
  重新提交: { by: 'seller', from: ['待确认/已驳回'], to: '待确认', done: '提交成功' },
} satisfies Record<string, Step>

export const statusOf = (state: string, side: Side) => state.split('/').at(side === 'seller' ? 0 : -1)!
