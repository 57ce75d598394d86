/*
 * Checks that the dots count towards the limit, and that one character stays even if nothing fits.
 */
import { expect, it } from 'vitest'
import { cutToFit } from './cut-to-fit'

it('cuts a text until it fits with its dots', () => {
  const fits = (most: number) => (text: string) => text.length <= most
  expect([cutToFit('沫煤', fits(6)), cutToFit('朔澜煤业沫煤', fits(6)), cutToFit('朔澜煤业沫煤块', fits(6)), cutToFit('朔澜', fits(1))])
    .toEqual(['沫煤', '朔澜煤业沫煤', '朔澜煤...', '朔...'])
})
