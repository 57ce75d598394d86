/** "klv_" and 32 random hexadecimal digits. */
export function newDeviceId(): string {
  const bytes = crypto.getRandomValues(new Uint8Array(16))
  return `klv_${[...bytes].map(byte => byte.toString(16).padStart(2, '0')).join('')}`
}

/** Earlier versions could store a function's text in place of its result; such an id counts as none. */
export function validDeviceId(id: unknown): string | undefined {
  return typeof id === 'string' && id && !/^klv_\s*(?:\(\)|function)/.test(id) ? id : undefined
}
