import type { Ref } from 'vue'
import type { ApiResponse } from '@/api/types'
import { toHalfWidth } from '../filtered-input/typed-text'

/**
 * The code after an input. With `digits` only digits count, also in a pasted message.
 * Extra characters are dropped, unless the last code was refused: then they start a new one.
 */
export function readCode(typed: string, size: number, { digits = true, refused = false } = {}): string {
  const text = toHalfWidth(typed).replace(digits ? /\D/g : /\s/g, '')
  return refused && text.length > size ? text.slice(size, 2 * size) : text.slice(0, size)
}

/**
 * Lets the back end check the entered code. If that fails and the user has changed the code meanwhile, the new one is checked;
 * undefined if that is still incomplete.
 */
export async function checkCode<Answer extends ApiResponse<unknown>>(code: Readonly<Ref<string>>, check: (code: string) => Promise<Answer>): Promise<Answer | undefined> {
  const checked = code.value
  const asked = check(checked)
  const answer = await asked.catch(() => undefined)
  if (answer?.ok || code.value === checked)
    return asked
  return code.value.length === checked.length ? checkCode(code, check) : undefined
}
