import { signedInUser, toast, withLoadingBar, withMask } from '@/platform'
import { withoutBidiControls } from '@/platform/bidi-controls'
import type { RawResponse } from './prefetched-response'
import { takePrefetchedResponse } from './prefetched-response'
import { dropNulls } from './json'
import { sessionOf } from './redirect-to-login'

const idleTimeout = 60_000

const signedOutText = '登录状态已失效'
const noAnswerText = '抱歉，网络暂时不给力'
const serverErrorText = '出了点小问题，我正在恢复中，请稍后再试~'

export interface OutgoingRequest {
  method: 'GET' | 'POST' | 'PUT'
  url: string
  headers: Headers
  body?: BodyInit
  /** Covers the page with this text until the answer is there. */
  loading?: string
  /** Only for requests with `loading`: shows a loading bar instead of covering the page. */
  nonBlocking?: boolean
  /** No toast and no login page, whatever happens. */
  silent?: boolean
  limit?: TimeLimit
}

/** A shorter timeout than usual. `timeoutMessage` is the message of the `TimeoutError`; showing it is up to the caller. */
export interface TimeLimit { ms: number; timeoutMessage: string }

/** A request that got no usable response. Without a `status`, no whole response came from the back end. */
export class RequestError extends Error {
  /** The user needs no message, mostly because they have been told already. */
  readonly handled: boolean

  constructor(message: string, readonly status?: number, { handled = false, ...options }: ErrorOptions & { handled?: boolean } = {}) {
    super(message, options)
    this.handled = handled
  }
}

/** No response came in time. The request may still take effect. */
export class TimeoutError extends RequestError {}

/** Nothing was sent, because there was no connection. */
export class OfflineError extends RequestError {}

/**
 * Whether a request has certainly had no effect: the back end has refused it, or it was never sent. After any other error it may
 * have taken effect.
 */
export const isRefused = (error: unknown): boolean =>
  !(error instanceof RequestError) || error instanceof OfflineError || (error.status !== undefined && error.status >= 400 && error.status < 500)

/**
 * Returns the body of the response, in which fields that were null are undefined. If there is no usable response, it throws a
 * `RequestError`, whose `handled` is true if the user needs no further message.
 */
export async function sendRequest<Answer>(request: OutgoingRequest): Promise<Answer> {
  const { method, headers, loading, nonBlocking, silent, limit } = request
  const user = signedInUser()
  const session = sessionOf(headers.get('Authorization'))
  const wasOffline = isOffline()
  const exchanged = !loading ? exchange(request) : nonBlocking ? withLoadingBar(exchange(request), loading) : withMask(loading, () => exchange(request))
  const { status, body } = await exchanged.catch((cause) => {
    const isLate = cause instanceof DOMException && cause.name === 'AbortError'
    if (isLate && limit)
      throw new TimeoutError(limit.timeoutMessage, undefined, { cause })
    if (!silent)
      toast(noAnswerText, { atTop: true })
    const Failure = isLate ? TimeoutError : wasOffline && isOffline() ? OfflineError : RequestError
    throw new Failure(noAnswerText, undefined, { handled: !silent, cause })
  })
  // The user who sent the request has signed out, and nobody else may see the response.
  if (user && user !== signedInUser())
    throw new RequestError(signedOutText, status, { handled: true })
  if (status === 200)
    return body as Answer
  if (silent)
    throw new RequestError(`请求失败：${status}`, status)
  if (status === 401) {
    session.end()
    throw new RequestError(signedOutText, status, { handled: true })
  }
  if (method === 'PUT')
    throw new RequestError(`请求失败（${status}）`, status)
  if (status >= 500)
    toast(serverErrorText, { ms: 3000, atTop: true })
  throw new RequestError(`请求失败：${status}`, status, { handled: status >= 500 })
}

/** `onLine` is only certain when it is false: a phone with a network may still reach nothing. */
const isOffline = () => globalThis.navigator?.onLine === false

async function exchange({ method, url, headers, body, silent, limit: allowed }: OutgoingRequest): Promise<{ status: number; body?: unknown }> {
  const limit = startIdleTimeout(allowed?.ms)
  const ask = async (): Promise<RawResponse> => {
    const response = await fetch(url, { method, headers, body, cache: 'no-store', signal: limit.signal })
    return { status: response.status, text: await response.text() }
  }
  const early = takePrefetchedResponse(url, headers, body)
  try {
    if (early)
      limit.signal.onabort = early.giveUp
    const { status, text } = await (early?.answer.catch(ask) ?? ask())
    return status === 200 ? { status, body: readBody(text, silent) } : { status }
  }
  finally {
    limit.end()
  }
}

/** Throws if the body can't come from the back end, for instance because it is the login page of a public Wi-Fi. */
function readBody(text: string, mayBeMissing = false): unknown {
  const body: unknown = JSON.parse(withoutBidiControls(text) || 'null')
  if (typeof body !== 'object' || !(body || mayBeMissing))
    throw new TypeError('The answer is not the back end\'s')
  dropNulls(body)
  return body
}

export interface StreamHandle { abort(): void }

export interface StreamHandlers {
  onChunk(chunk: Uint8Array): void
  /** With the whole body where it could not be read in chunks. */
  onComplete(body?: Uint8Array): void
  onError(error: Error): void
}

/** Passes the response on while it arrives. Shows no errors: that is up to the caller. */
export function streamRequest(request: OutgoingRequest, handlers: StreamHandlers): StreamHandle {
  const limit = startIdleTimeout()
  receive(request, handlers, limit).then(handlers.onComplete, handlers.onError).finally(limit.end)
  return { abort: limit.abort }
}

async function receive({ method, url, headers, body }: OutgoingRequest, { onChunk }: StreamHandlers, limit: IdleTimeout): Promise<Uint8Array | undefined> {
  const session = sessionOf(headers.get('Authorization'))
  try {
    const response = await fetch(url, { method, headers, body, cache: 'no-store', signal: limit.signal })
    if (response.status === 401) {
      session.end()
      throw new RequestError(signedOutText, 401)
    }
    if (!response.ok)
      throw new RequestError(`请求失败（${response.status}）`, response.status)
    if (!response.body)
      return new Uint8Array(await response.arrayBuffer())
    const reader = response.body.getReader()
    for (let part = await reader.read(); !part.done; part = await reader.read()) {
      limit.restart()
      onChunk(part.value)
    }
  }
  catch (cause) {
    throw cause instanceof RequestError ? cause : new RequestError(noAnswerText, undefined, { cause })
  }
}

type IdleTimeout = ReturnType<typeof startIdleTimeout>

/**
 * Aborts a request after `longest` ms. A stream calls `restart` for each part that arrives, so that it is only aborted when
 * nothing more comes.
 */
function startIdleTimeout(longest = idleTimeout) {
  const controller = new AbortController()
  const abort = () => controller.abort()
  let timer = setTimeout(abort, longest)
  return {
    signal: controller.signal,
    abort,
    restart() {
      clearTimeout(timer)
      timer = setTimeout(abort, longest)
    },
    end: () => clearTimeout(timer),
  }
}
