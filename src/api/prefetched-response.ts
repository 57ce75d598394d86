export interface RawResponse { status: number; text: string }

/** What the page itself has asked the back end for, while the phone still loads the app: see `app/startup/first-request.ts`. */
export interface PrefetchedResponse {
  url: string
  body: string
  /** Who asked. */
  token: string
  answer: Promise<RawResponse>
  giveUp: () => void
}

declare global {
  // eslint-disable-next-line vars-on-top
  var prefetchedResponse: PrefetchedResponse | undefined
}

/** Prices change. */
const longestUse = 30_000

/** For the first who asks the same for the same user, while the app starts. */
export function takePrefetchedResponse(url: string, headers: Headers, body: unknown): PrefetchedResponse | undefined {
  const early = globalThis.prefetchedResponse
  if (early?.url !== url || early.body !== body || early.token !== headers.get('Authorization'))
    return
  globalThis.prefetchedResponse = undefined
  return performance.now() < longestUse ? early : undefined
}
