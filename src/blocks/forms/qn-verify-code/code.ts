import type { Ref } from 'vue'
import type { ApiResponse } from '@/api/types'
import { toHalfWidth } from '../filtered-input/typed-text'

/**
 * What the boxes hold after an input. A number keyboard gives digits alone, also from a pasted message.
 * More than the boxes take is dropped, unless the code was refused: then it begins the next one.
 */
export function readCode(typed: string, size: number, { digits = true, refused = false } = {}): string {
  const text = toHalfWidth(typed).replace(digits ? /\D/g : /\s/g, '')
  return refused && text.length > size ? text.slice(size, 2 * size) : text.slice(0, size)
}

/**
 * The back end's word on the code that stands in the boxes. One that was corrected before the answer came is asked about in its
 * turn; nothing is said while it lacks a character.
 */
export async function checkCode<Answer extends ApiResponse<unknown>>(code: Readonly<Ref<string>>, check: (code: string) => Promise<Answer>): Promise<Answer | undefined> {
  const checked = code.value
  const asked = check(checked)
  const answer = await asked.catch(() => undefined)
  if (answer?.ok || code.value === checked)
    return asked
  return code.value.length === checked.length ? checkCode(code, check) : undefined
}
