import { expect, it } from 'vitest'
import { formatUtc8Time, isPaymentAttention, joinAssetUrl, sumOrderPayment } from './freight-payment'

it('adds up the cost of a freight order, or says that it isn\'t known', () => {
  const trip = (expectedAmount?: string) => ({ id: 1, zurPayment: expectedAmount ? { expectedAmount } : undefined })
  const sums: [Parameters<typeof sumOrderPayment>[0], string][] = [
    [{ id: 1, transportTrafficList: [trip('10.10'), trip('0.20')] }, '10.30'],
    [{ id: 1, transportTrafficList: [trip('10.10'), trip()] }, '待核实'],
    [{ id: 1, transportTrafficList: [] }, '0.00'],
    [trip('5'), '5.00'],
    [trip(), '待核实'],
  ]
  sums.forEach(([record, text]) => expect(sumOrderPayment(record, 'expectedAmount'), JSON.stringify(record)).toBe(text))
})

it('finds payments that need attention', () => {
  expect([undefined, { effectivePayStatus: '待支付', status: 'NOT_SUBMITTED' }, { status: 'PENDING' }, { code: 'QUERY_FAILED' }, { effectivePayStatus: '审核失败' }].map(isPaymentAttention))
    .toEqual([false, false, true, true, true])
})

it('formats timestamps in Chinese time, and marks missing or invalid ones', () => {
  expect([1_700_000_000_000, 0, undefined, '1700000000000', Number.POSITIVE_INFINITY, 9e15].map(formatUtc8Time))
    .toEqual(['2023-11-15 06:13:20', ...Array.from({ length: 5 }, () => '待补齐')])
})

it('completes paths, and leaves full URLs unchanged', () => {
  const paths = { '': '', '/a/b.png': 'base/a/b.png', 'a.png': 'base/a.png', 'https://x.example/a.png': 'https://x.example/a.png', 'HTTPS://x': 'base/HTTPS://x' }
  Object.entries(paths).forEach(([path, address]) => expect(joinAssetUrl(path, 'base/')).toBe(address))
})
