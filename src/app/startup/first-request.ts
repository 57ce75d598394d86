import type { PrefetchedResponse } from '@/api/prefetched-response'
import { isSecureAddress } from '@/api/secure-address'
import { randomHex32 } from '@/platform/random'
import { firstApiBase } from '@/settings'
import { firstProductType, goodsQuery } from './first-goods'

/**
 * The build writes this into the page itself: it asks for the first goods while the phone still loads the app, which then
 * takes the answer instead of asking. What it can't tell for sure here, such as a link from outside, is left to the app.
 */
const stored = (key: string) => JSON.parse(localStorage.getItem(key) ?? 'null')

function askForGoods(): PrefetchedResponse {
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
  // Read to its end at once: the first page then opens in the very turn in which the app starts.
  const answer = fetch(url, { method: 'POST', headers, body, cache: 'no-store', signal: control.signal })
    .then(async response => ({ status: response.status, text: await response.text() }))
  answer.catch(() => {}) // the app asks again
  return { url, body, token, answer, giveUp: () => control.abort() }
}

try {
  // An iPad mostly calls itself a Macintosh.
  const hasConsent = !/iPhone|iPad|iPod|Macintosh/.test(navigator.userAgent) || stored('iosModel') === true
  if (hasConsent && !location.hash)
    globalThis.prefetchedResponse = askForGoods()
}
catch {} // no storage, or a damaged one: the app copes with it
