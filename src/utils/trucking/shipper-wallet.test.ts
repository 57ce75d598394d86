import { expect, it } from 'vitest'
import type { LogisticsContractDetails } from '@/api/records/freight-network'
import { formatWalletAmount, toShipperWalletView, walletStateText } from './shipper-wallet'

it.each([
  [1234567.891, '1,234,567.89'],
  ['0', '0.00'],
  [-1234.5, '-1,234.50'],
  [1.005, '1.01'],
  ['abc', '--'],
  [' ', '--'],
  [undefined, '--'],
])('writes %s as %s', (value, text) => expect(formatWalletAmount(value)).toBe(text))

const old = (wallet_status: string): LogisticsContractDetails => ({ customerAccount: { wallet_status, balance: 50 }, count: 7 })

it.each<[LogisticsContractDetails, object, string]>([
  [old('冻结'), { title: '货主钱包', status: '冻结', frozen: true, balance: '50.00', consumption: '7.00' }, '已开通'],
  [old('未开通'), { status: '钱包信息暂不可用', frozen: false, balance: '--' }, '未开通'],
  [{}, { title: '货主钱包', status: '钱包信息暂不可用', balance: '--', consumption: '--' }, '未开通'],
  [{ ...old('正常'), customerContract: { customer_name: '禾嶂' }, walletSummary: { state: 'UNAVAILABLE', balanceStatus: 'UNKNOWN', availableBalance: 9 } }, { title: '禾嶂', status: '正常', frozen: false, balance: '--' }, '未开通'],
  [{ ...old('冻结'), walletSummary: { provider: 'ZUR', state: 'OPENED', statusText: '已开户', balanceStatus: 'AVAILABLE', availableBalance: '9.5' } }, { status: '已开户', frozen: false, balance: '9.50', consumption: '--' }, '已开通'],
  [{ walletSummary: { state: 'FROZEN' } }, { frozen: true }, '已开通'],
])('%j', (details, view, state) => {
  expect(toShipperWalletView(details)).toMatchObject(view)
  expect(walletStateText(details)).toBe(state)
})
