/*
 * Checks the totals of a delivery plan, both stored and while being typed, and which rows its card
 * shows in each status.
 */
import { expect, it } from 'vitest'
import type { DeliveryPlan } from '@/api/records/bulk-trade'
import { planFacts } from './plan-facts'
import { goodsTotal, planTotal } from './plan-total'

// Fees are per ton and count for the buyer alone: (60 + 5 + 3) × 2 = 136, but 60 × 2 = 120 for the
// seller. 10.333 × 3 = 30.999 is rounded to 31.
it.each([
  [60, 5, 3, 2, '120', '136'],
  [10.333, 0, 0, 3, '31', '31'],
  [1.005, 0, 0, 1, '1.01', '1.01'],
  [0.1, 0.2, 0, 3, '0.3', '0.9'],
])('a plan at ¥%d with fees of %d and %d for %d t', (goods_price, buyer_service_fee, buyer_assay_fee, plan_amount, seller, buyer) => {
  const plan = { goods_price, buyer_service_fee, buyer_assay_fee, plan_amount }
  expect([planTotal(plan, 'seller'), planTotal(plan, 'buyer')]).toEqual([seller, buyer])
})

// "1." counts as 1, while an empty text and a lone "-" count as 0.
it.each([['65.5', '3', '196.5'], ['65.5', '', '0'], ['1.', '2', '2'], ['-', '2', '0'], ['0.1', '0.7', '0.07']])('¥%s × %s t while it is typed', (price, tons, total) =>
  expect(goodsTotal(price, tons)).toBe(total))

it('shows the details that matter in each status', () => {
  const labels = (status: string) => planFacts({ seller_plan_status: status } as DeliveryPlan, 'seller').map(({ label }) => label)
  expect(labels('待确认')).toEqual(['买家名称', '合同编号', '商品名称', '发货地址', '卸货地址', '计划吨数', '单价', '冻结金额', '创建时间'])
  expect(labels('进行中')).toEqual(['已发车', '最新发车', '买家名称', '合同编号', '商品名称', '发货地址', '卸货地址', '单价', '冻结金额', '锁定金额', '已结算金额', '剩余金额'])
  expect(labels('已完成')).toEqual(['买家名称', '合同编号', '完成时间', '实际发货吨数', '结算单价', '结算总价'])
  // 已取消 has no rows of its own and falls back to the common ones.
  expect(labels('已取消')).toEqual(['买家名称', '合同编号', '商品名称', '发货地址', '卸货地址', '单价', '冻结金额'])
})
