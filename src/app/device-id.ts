import { randomHex32 } from '@/platform/random'

export const newDeviceId = (): string => `klv_${randomHex32()}`

/** Earlier versions could store a function's source code instead of its result. Such an id is invalid. */
export function validDeviceId(id: unknown): string | undefined {
  return typeof id === 'string' && id && !/^klv_\s*(?:\(\)|function)/.test(id) ? id : undefined
}
