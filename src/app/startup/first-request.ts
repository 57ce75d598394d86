import type { PrefetchedResponse } from '@/api/prefetched-response'
import { isSecureAddress } from '@/api/secure-address'
import { randomHex32 } from '@/platform/random'
import { firstApiBase } from '@/settings'
import { firstProductType, goodsQuery } from './first-goods'

/**
 * The build inlines this script into the page. It requests the first goods while the app is still loading, and the app then uses
 * the response instead of sending the same request. It sends nothing before the user has given consent, or if the URL names a
 * page.
 */
const stored = (key: string) => JSON.parse(localStorage.getItem(key) ?? 'null')

function requestGoods(): PrefetchedResponse {
  const body = JSON.stringify(goodsQuery(firstProductType))
  const url = `${firstApiBase}/goods_elasticsearch/get_type_product_list`
  const token = isSecureAddress(url) ? stored('token') ?? '' : ''
  const control = new AbortController()
  const headers = {
    'content-type': 'application/json',
    'x-zorvex-trace-id': randomHex32(),
    'end-side': 'APP',
    'Authorization': token,
    'login-device-id': stored('loginDeviceId') ?? '',
  }
  // Reads the whole response right away, so that the app can show its first page as soon as it starts.
  const answer = fetch(url, { method: 'POST', headers, body, cache: 'no-store', signal: control.signal })
    .then(async response => ({ status: response.status, text: await response.text() }))
  answer.catch(() => {}) // the app repeats the request
  return { url, body, token, answer, giveUp: () => control.abort() }
}

try {
  // Most iPads identify themselves as a Macintosh.
  const hasConsent = !/iPhone|iPad|iPod|Macintosh/.test(navigator.userAgent) || stored('iosModel') === true
  if (hasConsent && !location.hash)
    globalThis.prefetchedResponse = requestGoods()
}
catch {} // no storage, or a damaged one: the app handles that itself
