import { mobileDigits } from '@/blocks/forms/filtered-input/typed-text'

/** A mobile number as people read it, "138 0000 0003". What comes after the eleventh digit is dropped. */
export function formatPhoneInput(text: string): string {
  const digits = mobileDigits([text, ''])[0].slice(0, 11)
  return [digits.slice(0, 3), digits.slice(3, 7), digits.slice(7)].filter(Boolean).join(' ')
}

/** The cursor stays behind the digit that was typed, wherever the blanks have moved. */
export function formatWithCursor(text: string, cursor: number): { text: string; cursor: number } {
  return { text: formatPhoneInput(text), cursor: formatPhoneInput(text.slice(0, cursor)).length }
}
