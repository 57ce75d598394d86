import { expect, it } from 'vitest'
import { formatMoney, formatYuan, sumText } from './format-money'
import { dedupeKeywords, formatHotline, isActivityDiscounted, isMobileNumber, maskName, maskPhoneNumber, shorten, splitList, textOrDash, valueOrUnknown } from './text'

it.each([
  ['13800000003', true],
  ['16600000003', true],
  ['12800000003', false],
  ['1380000000', false],
  ['13800000003000', false],
  [undefined, false],
])('%s is a mobile number: %s', (text, expected) => expect(isMobileNumber(text)).toBe(expected))

it('cuts what is too long', () =>
  expect([shorten('一二三四', 4), shorten('一二三四五', 4), shorten('一二三四五', 4, 3), shorten('一二三🙏', 4), shorten(undefined, 4)]).toEqual(['一二三四', '一二三四...', '一二三...', '一二三...', '']))

it('masks names and phone numbers, and says what is missing', () => {
  expect([maskName('煤老板'), maskName('🙏煤老板'), maskName(null)]).toEqual(['煤****', '🙏****', '****'])
  expect(formatHotline('4001234567')).toBe('400-1234-567')
  expect([maskPhoneNumber('13800000003'), maskPhoneNumber(undefined)]).toEqual(['138****0003', ''])
  expect([valueOrUnknown(0, '元/吨'), valueOrUnknown(' ', '家'), valueOrUnknown(null, '', '-')]).toEqual(['0元/吨', '未知', '-'])
  const [tons, price] = [33.5, undefined]
  expect([textOrDash`${tons}吨`, textOrDash`¥${price}/吨`, textOrDash`${Number(price)}元`, textOrDash`${tons}吨，每吨${price}元`]).toEqual(['33.5吨', '-', '-', '33.5吨，每吨-元'])
})

it.each([
  [1234567.5, '1,234,567.50', '¥1,234,567.50', '¥1234567.50'],
  ['-1234.5', '-1,234.50', '¥-1,234.50', '¥-1234.50'],
  [1.005, '1.01', '¥1.01', '¥1.01'],
  [999, '999.00', '¥999.00', '¥999.00'],
  ['9007199254740993.995', '9,007,199,254,740,994.00', '¥9,007,199,254,740,994.00', '¥9007199254740994.00'],
  [0.0000001, '0.00', '¥0.00', '¥0.00'],
  [null, '-', '', '-'],
  ['待核实', '待核实', '¥待核实', '¥待核实'],
])('writes the amount %s', (value, money, yuan, sum) => expect([formatMoney(value), formatYuan(value), sumText(value)]).toEqual([money, yuan, sum]))

it.each([
  ['春季活动', 800, 700, true],
  ['春季活动', '800', '90', true],
  ['春季活动', 700, 700, false],
  ['春季活动', '', 700, false],
  ['春季活动', '面议', 700, false],
  [' ', 800, 700, false],
])('%s from %s to %s is a discount: %s', (activity, before, now, expected) => expect(isActivityDiscounted(activity, before, now)).toBe(expected))

it('reads lists, and keeps each search word once', () => {
  expect([splitList(' ,a.png, b.png'), splitList(null)]).toEqual([['a.png', 'b.png'], []])
  expect(dedupeKeywords([' 块煤 ', '块煤', '', 5, '精煤煤'], 2)).toEqual(['块煤', '精煤'])
})
