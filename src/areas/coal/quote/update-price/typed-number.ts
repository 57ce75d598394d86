import type { Tidy } from '@/blocks/forms/filtered-input/typed-text'
import { atMost, decimal, digits, signed } from '@/blocks/forms/filtered-input/typed-text'

interface NumberField { most: number; decimals: boolean; negative: boolean }

/**
 * Tidies a number while the user is typing. If the field only contains 0, typed digits replace it, wherever the cursor is. A
 * minus doesn't count towards `most`.
 */
export const typedNumber = ({ most, decimals, negative }: NumberField, held: string): Tidy => ([before, after]) => {
  const number: Tidy = typed => atMost(most, (decimals ? decimal() : digits)(typed))
  return (negative ? signed(number) : number)([
    before.replace(/^([-－]?)0+(?=[-－\d])/, '$1'),
    held === '0' && before ? '' : after,
  ])
}
