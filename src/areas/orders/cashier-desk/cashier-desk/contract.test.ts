/*
 * Checks which payment parameters checkContractPayParams hands on to WeChat, and the message with
 * which it refuses others. Each refused case differs from one valid contract in a single field, so
 * a failing case points to one rule.
 */
import { expect, it } from 'vitest'
import { checkContractPayParams } from './contract'

const ordinary = { appid: 'wx1', partnerid: '19', prepayid: 'wx2', package: 'Sign=WXPay', noncestr: 'a'.repeat(32), timestamp: '1767139200', sign: '0123456789abcdefABCDEF0123456789' }
const contract = { ...ordinary, membership_payment_method: 'WECHAT_ENTRUSTED_APP' }

it('passes a contract to WeChat without the back end\'s own fields, and returns nothing for ordinary payments', () => {
  expect(checkContractPayParams(contract, 'CONTINUOUS_YEAR')).toEqual(ordinary)
  expect(checkContractPayParams(contract, 'YEAR')).toEqual(ordinary)
  // Without a payment method only CONTINUOUS_YEAR is an error; any other plan is an ordinary
  // payment.
  expect(checkContractPayParams(ordinary, 'HALF_YEAR')).toBeUndefined()
})

// Presence and type are checked before the format: an empty prepayid is reported as incomplete
// (不完整), a signature of 31 digits as malformed (格式错误).
it.each([
  ['a plan with automatic renewal but no contract', ordinary, '签约支付信息不完整，请返回会员页刷新后重试'],
  ['another channel', { ...contract, membership_payment_method: 'WECHAT_ENTRUSTED_H5' }, '签约支付通道不匹配，请返回重试'],
  ['an empty field', { ...contract, prepayid: '' }, '签约支付信息不完整，请重试'],
  ['a number instead of a text', { ...contract, timestamp: 1767139200 as never }, '签约支付信息不完整，请重试'],
  ['another package', { ...contract, package: 'Sign=WXPay2' }, '签约支付参数格式错误，请重试'],
  ['a short signature', { ...contract, sign: 'a'.repeat(31) }, '签约支付参数格式错误，请重试'],
  ['a long nonce', { ...contract, noncestr: 'a'.repeat(33) }, '签约支付参数格式错误，请重试'],
  ['a letter in the timestamp', { ...contract, timestamp: '17671392OO' }, '签约支付参数格式错误，请重试'],
])('refuses %s', (_, data, message) => {
  expect(() => checkContractPayParams(data, 'CONTINUOUS_YEAR')).toThrow(message)
})
