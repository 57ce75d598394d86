import { isSample } from '@/settings'

const loopback = /^(?:localhost|127(?:\.\d+){3}|\[::1\])$/

/** Whether nobody on the way can read along or answer in the other's place. In development the app's own server counts too. */
export function isSecureAddress(address: string): boolean {
  if (!URL.canParse(address))
    return false
  const { protocol, hostname, origin } = new URL(address)
  return protocol === 'https:' || (protocol === 'http:' && (loopback.test(hostname) || (isSample && origin === location.origin)))
}
