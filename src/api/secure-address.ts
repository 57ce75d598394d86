import { readUrl } from '@/platform/address'
import { isSample } from '@/settings'

const loopback = /^(?:localhost|127(?:\.\d+){3}|\[::1\])$/

/**
 * Whether nobody can read or change what is sent to this address on the way. An address without a host belongs to the app itself.
 * In development, the app's own server counts as secure, too.
 */
export function isSecureAddress(address: string): boolean {
  const url = readUrl(address) ?? readUrl(address, location.href)
  return url?.protocol === 'https:' || (url?.protocol === 'http:' && (loopback.test(url.hostname) || (isSample && url.origin === location.origin)))
}
