import type { Tidy } from '@/blocks/forms/filtered-input/typed-text'
import { atMost, decimal, digits, signed } from '@/blocks/forms/filtered-input/typed-text'

interface NumberField { most: number; decimals: boolean; negative: boolean }

/** A number that is being typed. A 0 that stood in the field gives way, wherever the cursor was; the minus isn't one of the signs that are counted. */
export const typedNumber = ({ most, decimals, negative }: NumberField, held: string): Tidy => ([before, after]) => {
  const number: Tidy = typed => atMost(most, (decimals ? decimal() : digits)(typed))
  return (negative ? signed(number) : number)([
    before.replace(/^([-－]?)0+(?=[-－\d])/, '$1'),
    held === '0' && before ? '' : after,
  ])
}
