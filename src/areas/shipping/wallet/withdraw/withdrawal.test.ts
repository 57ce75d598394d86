import { expect, it, vi } from 'vitest'
import type { OwnerWalletCard } from '@/api/records/wallets'
import { checkWithdrawal, findAgain } from './withdrawal'

vi.mock('@/platform', () => ({}))

const card = { cardId: 'C1', bankName: '塞北银行', accountHolderName: '禾嶂', last4: '0001', canWithdraw: true } as OwnerWalletCard
const summary = { availableBalance: '1000.00', onWaybillFee: 200.5, ingWithdrawalAmount: undefined, waitPayWaybillFee: '900', withdrawAllowed: true, message: '' }

it.each([
  ['all is well', {}, '100.5', { withdrawable: '799.50', isPositive: true, blockReason: '', problem: '' }],
  ['all of it', { ingWithdrawalAmount: '0.10' }, '799.40', { withdrawable: '799.40', problem: '' }],
  ['a cent too much', {}, '799.51', { problem: '提现金额不能超过可提现金额' }],
  ['nothing typed', {}, ' ', { problem: '请输入提现金额' }],
  ['parts of a cent', {}, '12.345', { problem: '请输入最多两位小数的有效金额' }],
  ['nothing at all', {}, '0.00', { problem: '请输入有效的正金额' }],
  ['a balance with a comma', { availableBalance: '1,000.00' }, '1', { withdrawable: undefined }],
  ['more freight than money', { onWaybillFee: '1000.01' }, '1', { withdrawable: '-0.01', isPositive: false, blockReason: '暂无可提现金额' }],
  ['not allowed, with a reason', { withdrawAllowed: false, message: '钱包已冻结' }, '1', { isPositive: true, blockReason: '钱包已冻结' }],
  ['not allowed, without one', { withdrawAllowed: false }, '1', { blockReason: '暂未获取提现资格' }],
] as const)('decides: %s', (_, change, amount, judgement) =>
  expect(checkWithdrawal({ summary: { ...summary, ...change }, card, amount })).toMatchObject(judgement))

it('knows no amount if the pending withdrawals are missing', () => {
  const { ingWithdrawalAmount, ...incomplete } = summary
  expect(checkWithdrawal({ summary: incomplete, card, amount: '1' })).toMatchObject({ withdrawable: undefined, isPositive: false, blockReason: '可提现金额暂不可用', problem: '可提现金额暂不可用' })
})

it('requires a card that can receive money, and a summary', () => {
  expect(checkWithdrawal({ summary, amount: '1' }).blockReason).toBe('请选择可用收款银行卡')
  expect(checkWithdrawal({ card, amount: '1' }).blockReason).toBe('暂未获取提现资格')
})

it.each([
  ['as it was', {}, true],
  ['with another binding state', { statusText: '已续期' }, true],
  ['no longer able to receive', { canWithdraw: false }, false],
  ['of another holder', { accountHolderName: '别人' }, false],
  ['gone', { cardId: 'C2' }, false],
] as const)('finds the chosen card again %s: %s', (_, change, isFound) =>
  expect(Boolean(findAgain(card, [{ ...card, ...change }]))).toBe(isFound))
