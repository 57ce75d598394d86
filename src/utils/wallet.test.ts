import { expect, it, vi } from 'vitest'
import { RequestError, TimeoutError } from '@/api/request-transport'
import { checkWithdrawAmount, errorText, formatMoneyText, formatRecordTime, withdrawStatusText } from './wallet'

vi.mock('@/platform', () => ({}))

it.each([
  [0, '0.00'],
  [1234.5, '1,234.50'],
  ['-1234567', '-1,234,567.00'],
  ['100000', '100,000.00'],
  [' 12 ', '12.00'],
  ['-0', '-0.00'],
  ['007', '007.00'],
  ...[undefined, null, '', ' ', '1.005', '1,234', '+1', '.5', '5.', '1e3', Number.NaN].map(unknown => [unknown, '--']),
])('writes %j as %s', (value, text) => expect(formatMoneyText(value)).toBe(text))

it.each([
  ['0.01', ''],
  [' 12.5 ', ''],
  ['  ', '请输入提现金额'],
  ['-5', '请输入最多两位小数的有效金额'],
  ['5.5.5', '请输入最多两位小数的有效金额'],
  ['12.', '请输入最多两位小数的有效金额'],
  ['12.345', '请输入最多两位小数的有效金额'],
  ['0.00', '请输入有效的正金额'],
])('finds in %j: %s', (typed, problem) => expect(checkWithdrawAmount(typed)).toBe(problem))

it.each([[1, '提现成功'], [2, '提现处理中'], [0, '提现失败'], ['1', '结果待核实'], [undefined, '结果待核实']])('calls a withdrawal in state %j %s', (status, text) =>
  expect(withdrawStatusText(status)).toBe(text))

it.each([
  [new Error('钱包查询失败'), '钱包查询失败'],
  [new TimeoutError('请求超时，请查看明细核实'), '请求超时，请查看明细核实'],
  [new RequestError('抱歉，网络暂时不给力'), '加载失败，请重试'],
  [undefined, '加载失败，请重试'],
])('tells of a failure %#: %s', (failure, text) => expect(errorText(failure)).toBe(text))

it.each([
  [new Date(2023, 10, 15, 6, 13, 20).getTime(), '2023-11-15 06:13:20'],
  [String(new Date(2023, 10, 15, 6, 13, 20).getTime()), '2023-11-15 06:13:20'],
  ['2024-03-05T08:09:10', '2024-03-05 08:09:10'],
  ['1700000000', '1700000000'],
  [0, '暂未提供'],
  ['', '暂未提供'],
  [null, '暂未提供'],
])('writes the time %j as %s', (time, text) => expect(formatRecordTime(time)).toBe(text))
