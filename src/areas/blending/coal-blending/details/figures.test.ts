import { expect, it } from 'vitest'
import { formatThousands, percentText } from './figures'

it('writes money with commas and shares in percent', () => {
  expect([1234567.5, 1000, 999.999, 0].map(amount => formatThousands(amount))).toEqual(['1,234,567.5', '1,000', '1,000', '0'])
  expect(formatThousands(123456.789, 1000)).toBe('124,456.79')
  expect([0.3333, 0.5, 0.57].map(percentText)).toEqual(['33.33%', '50%', '57%'])
})
