import { expect, it } from 'vitest'
import { shortNumber } from './short-number'

it.each([
  [undefined, '0'],
  ['0.80', '0.8'],
  [99_999.99, '99999.99'],
  [1_204_380.5, '120.43万'],
  ['1999999999.99', '19.99亿'],
  ['未开通', '未开通'],
])('writes %s as %s', (value, text) => expect(shortNumber(value)).toBe(text))
