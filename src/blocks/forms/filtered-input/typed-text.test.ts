import { expect, it } from 'vitest'
import type { Tidy } from './typed-text'
import { atMost, completeNumber, decimal, digits, mobileDigits, plateCharacters, signed } from './typed-text'

const number: Tidy = typed => atMost(6, decimal(2)(typed))
const price: Tidy = typed => atMost(4, digits(typed))
const phone: Tidy = typed => atMost(11, mobileDigits(typed))

// "|" is the cursor.
it.each<[string, Tidy, string, string]>([
  ['a third decimal', number, '12.345|', '12.34|'],
  ['a pasted text', number, '1a2.5b6|', '12.56|'],
  ['many pasted decimals', number, '1.23456789|', '1.23|'],
  ['a lone point', number, '.|', '.|'],
  ['a seventh digit', number, '1234567|', '123456|'],
  ['a seventh digit in the middle', number, '129|3456', '12|3456'],
  ['a second point at the end', number, '12.5.|', '12.5|'],
  ['a second point in front', number, '1.|2.5', '1|2.5'],
  ['a Chinese full stop', number, '12。|5', '12.|5'],
  ['a number of a Chinese keyboard', number, '３５．６|', '35.6|'],
  ['a letter in the middle', number, '1x|2.5', '1|2.5'],
  ['a decimal in the middle', number, '1.9|23', '1.9|2'],
  ['a long weight', decimal(), '1234567.891.|', '1234567.891|'],
  ['a minus where none may be', number, '-12.5|', '12.5|'],
  ['a minus in front', signed(decimal()), '-|12.5', '-|12.5'],
  ['a minus behind the cursor', signed(decimal()), '|-12.5', '|-12.5'],
  ['a minus in the middle', signed(decimal()), '1-|2.5', '1|2.5'],
  ['letters in a price', price, '45a00|', '4500|'],
  ['a phone number with a dash', phone, '138-0000|', '1380000|'],
  ['a pasted number with the country in front', phone, '+86 138 0000 0003|', '13800000003|'],
  ['digits of a Chinese keyboard', phone, '１３８|', '138|'],
  ['a twelfth digit', phone, '138000000012|', '13800000001|'],
  ['an emoji for which there is half the room', typed => atMost(3, typed), '好的🙏|', '好的|'],
  ['a plate of a Chinese keyboard', plateCharacters, '蒙Ｋ８ａ|', '蒙K8A|'],
  ['a small letter and a gap', plateCharacters, '晋a -|1', '晋A|1'],
])('tidies %s', (_, tidy, typed, result) => {
  const [before, after] = typed.split('|') as [string, string]
  expect(tidy([before, after]).join('|')).toBe(result)
})

it('completes a number that was left half typed', () =>
  expect(['86.', '.5', '-.5', '.', '', '12.50'].map(completeNumber)).toEqual(['86', '0.5', '-0.5', '', '', '12.50']))
