import { readUrl } from '@/platform/address'
import { isSample } from '@/settings'

const loopback = /^(?:localhost|127(?:\.\d+){3}|\[::1\])$/

/**
 * Whether nobody on the way can read along or answer in the other's place. An address without a host is one of the app's
 * own. In development the app's own server counts too.
 */
export function isSecureAddress(address: string): boolean {
  const url = readUrl(address) ?? readUrl(address, location.href)
  return url?.protocol === 'https:' || (url?.protocol === 'http:' && (loopback.test(url.hostname) || (isSample && url.origin === location.origin)))
}
