/*
 * Checks the selection rules with four sample trips: one LEGACY, one ZUR that can be paid, one ZUR
 * that is blocked, and one without a channel. Most cases start from the same `choice` and change
 * only the status, the pending ids or `isBusy`.
 */
import { expect, it } from 'vitest'
import type { SettlementWaybill } from '@/api/records/freight-network'
import type { Choice } from './selection'
import { areAllSelected, channelOf, hasSelectable, isEligible, whyNotSelectable } from './selection'

const legacy: SettlementWaybill = { id: 1, paymentChannel: 'LEGACY' }
const payable: SettlementWaybill = { id: 2, paymentChannel: 'ZUR', zurPayment: { canPay: true } }
const blocked: SettlementWaybill = { id: 3, paymentChannel: 'ZUR', zurPayment: { canPay: false, blockReason: '运单取消中' } }
const strange: SettlementWaybill = { id: 4 }
const all = [legacy, payable, blocked, strange]
const choice: Choice = { status: '待支付', pending: [], isBusy: false }

it.each([
  ['待支付', [1, 2], true],
  ['支付失败', [2], true],
  ['待签收', [1], true],
  ['支付中', [1], false],
])('knows which trips can be selected under 「%s」', (status, ids, selectable) => {
  // A LEGACY trip stays eligible under 支付中; there it is `hasSelectable` that says no.
  expect(all.filter(one => isEligible(one, { ...choice, status })).map(({ id }) => id)).toEqual(ids)
  expect(hasSelectable(status, all)).toBe(selectable)
})

it('never lets users select a trip whose payment is pending, and says why', () => {
  // Pending ids are strings although these trips have numeric ids, so the code has to convert
  // before it compares.
  const waiting = { ...choice, pending: ['2'] }
  expect(isEligible(payable, waiting)).toBe(false)
  // The order of reasons matters: the last trip is pending too, but being busy comes first.
  expect([whyNotSelectable(payable, waiting), whyNotSelectable(blocked, waiting), whyNotSelectable(strange, waiting), whyNotSelectable(undefined, waiting), whyNotSelectable(payable, { ...waiting, isBusy: true })])
    .toEqual(['原支付结果待核实，请先下拉刷新核实', '运单取消中', '暂无可勾选运单，请刷新明细核实', '暂无可勾选运单，请刷新明细核实', '正在核对或提交支付，请稍候'])
})

it('ignores trips that can\'t be selected when it checks for "all"', () => {
  // A list where nothing counts isn't "all selected". The blocked trip is ignored beside the
  // selected one, but the eligible LEGACY trip, which isn't selected, makes the last case false.
  expect([[blocked], [payable, blocked], all].map(list => areAllSelected(list, new Set(['2']), choice))).toEqual([false, true, false])
})

it('finds the shared payment channel, if there is one', () => {
  expect([[legacy, legacy], [legacy, payable], [strange], []].map(channelOf)).toEqual(['LEGACY', undefined, undefined, undefined])
})
