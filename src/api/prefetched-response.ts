export interface RawResponse { status: number; text: string }

/** The response to a request that the HTML page sends while the app is still loading: see `app/startup/first-request.ts`. */
export interface PrefetchedResponse {
  url: string
  body: string
  /** The token with which the request was sent. */
  token: string
  answer: Promise<RawResponse>
  giveUp: () => void
}

declare global {
  // eslint-disable-next-line vars-on-top
  var prefetchedResponse: PrefetchedResponse | undefined
}

/** In ms since the page was opened. After that, the prices may be out of date. */
const maxAge = 30_000

/** Returns the prefetched response to the first equal request of the same user, if it comes soon after the start. */
export function takePrefetchedResponse(url: string, headers: Headers, body: unknown): PrefetchedResponse | undefined {
  const early = globalThis.prefetchedResponse
  if (early?.url !== url || early.body !== body || early.token !== headers.get('Authorization'))
    return
  globalThis.prefetchedResponse = undefined
  return performance.now() < maxAge ? early : undefined
}
