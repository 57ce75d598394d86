import { expect, it } from 'vitest'
import { describeCreditFlow, describeFundFlow } from './flows'

const flow = { id: 1, remarks: '煤款', trade_amount: 1234567.5, order_num: 'LS1', create_time: '2026-12-31 08:05:09' }

it.each([
  ['提现中', '1234567.50', '提现中', true],
  ['冻结', '1234567.50', '已冻结', false],
  ['解冻', '1234567.50', '已解冻', false],
  ['出金', '-1234567.50', undefined, true],
  ['退款', '+1234567.50', undefined, true],
])('describes a transaction of the kind %s', (buyer_flow_type, amount, state, hasReceipt) => {
  const written = describeFundFlow({ ...flow, buyer_flow_type })
  expect([written.amount, written.state?.text, written.hasReceipt, written.time]).toEqual([amount, state, hasReceipt, '08:05'])
})

it('shows a missing amount without a sign', () => {
  const missing = { ...flow, trade_amount: undefined as never }
  expect([describeFundFlow({ ...missing, buyer_flow_type: '入金' }).amount, describeCreditFlow({ ...missing, flow_type: '冻结' }).amount]).toEqual(['-', '-'])
})

it.each([
  ['冻结', '冻结授信额度', '-300.00'],
  ['解冻', '授信额度解冻', '+300.00'],
])('describes a credit transaction of the kind %s', (flow_type, title, amount) =>
  expect(describeCreditFlow({ ...flow, trade_amount: '300', flow_type })).toMatchObject({ title, amount }))
