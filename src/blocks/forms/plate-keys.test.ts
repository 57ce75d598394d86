import { expect, it } from 'vitest'
import { plateKeys } from './plate-keys'

const texts = (position: number, disabled: boolean) => plateKeys(position).filter(key => key.disabled === disabled).map(key => key.text).join('')

it.each([
  [0, 31, ''],
  [1, 39, '1234567890军警港澳'],
  [2, 39, 'O军警港澳'],
  [5, 39, 'O军警港澳'],
  [6, 39, ''],
  [7, 39, 'O军警港澳'],
])('at position %i shows %i keys and disables "%s"', (position, count, disabled) => {
  expect(plateKeys(position)).toHaveLength(count)
  expect(texts(position, true)).toBe(disabled)
})

it('offers 学 only at the second-to-last position, 挂 there for trailers, and nothing after a full plate', () => {
  expect([0, 1, 2, 3, 4, 5, 6, 7].filter(place => texts(place, false).includes('学'))).toEqual([6])
  expect(texts(8, false)).toBe('')
  expect(plateKeys(6, true).filter(key => '学挂军'.includes(key.text)).map(key => key.text)).toEqual(['学', '挂'])
})
