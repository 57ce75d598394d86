import { randomHex32 } from '@/platform/random'

export const newDeviceId = (): string => `klv_${randomHex32()}`

/** Earlier versions could store a function's text in place of its result; such an id counts as none. */
export function validDeviceId(id: unknown): string | undefined {
  return typeof id === 'string' && id && !/^klv_\s*(?:\(\)|function)/.test(id) ? id : undefined
}
