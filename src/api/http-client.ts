import { addQuery } from '@/platform/address'
import { randomHex32 } from '@/platform/random'
import { writeJson } from './json'
import type { OutgoingRequest, StreamHandle, StreamHandlers, TimeLimit } from './request-transport'
import { sendRequest, streamRequest } from './request-transport'
import { isSecureAddress } from './secure-address'

type HeaderMap = Record<string, string>

export interface HttpClientOptions {
  /** The base address, to which every path is added. */
  server: string
  /** Headers for all requests. */
  customHeaders: HeaderMap
}

interface RequestOptions {
  /** Covers the page with this text until the answer is there. */
  loading?: string
  /** Shows only a loading bar instead of covering the page. */
  nonBlocking?: boolean
  headers?: HeaderMap
  /** For `get` alone: no toast and no login page, whatever happens. */
  silentError?: boolean
  /** For `post` and `put`. */
  limit?: TimeLimit
}

/** A text is the loading text. A record may also contain just the headers. */
type CallOptions = string | RequestOptions | HeaderMap

export interface HttpClient {
  readonly server: string
  get<Answer>(path: string, params?: object, options?: CallOptions): Promise<Answer>
  post<Answer>(path: string, body?: unknown, options?: CallOptions): Promise<Answer>
  put<Answer>(path: string, body?: unknown, options?: CallOptions): Promise<Answer>
  stream(path: string, body: unknown, handlers: StreamHandlers, headers?: HeaderMap): StreamHandle
  setServer(server: string): void
  setCustomHeaders(headers: HeaderMap): void
}

export function createHttpClient(start: HttpClientOptions): HttpClient {
  const options = { ...start }

  function prepare(method: OutgoingRequest['method'], path: string, callHeaders?: HeaderMap): OutgoingRequest {
    const url = options.server + path
    const headers = new Headers()
    for (const source of [defaultRequestHeaders(), options.customHeaders, callHeaders ?? {}])
      Object.entries(source).forEach(([name, value]) => headers.set(name, value))
    // Without encryption, others could read the token and act as the user.
    if (!isSecureAddress(url))
      headers.set('Authorization', '')
    return { method, url, headers }
  }

  function send<Answer>(method: 'POST' | 'PUT', path: string, body: unknown, callOptions?: CallOptions): Promise<Answer> {
    const { loading, nonBlocking, headers, limit } = readOptions(callOptions, ['loading', 'headers', 'limit'])
    return sendRequest({ ...prepare(method, path, headers), body: writeBody(body), loading, nonBlocking, limit })
  }

  return {
    get server() {
      return options.server
    },
    async get(path, params, callOptions) {
      const { loading, nonBlocking, headers, silentError } = readOptions(callOptions, ['loading', 'headers', 'silentError'])
      return sendRequest({ ...prepare('GET', addQuery(path, params ?? {}), headers), loading, nonBlocking, silent: silentError })
    },
    async post(path, body, callOptions) {
      return send('POST', path, body, callOptions)
    },
    async put(path, body, callOptions) {
      return send('PUT', path, body, callOptions)
    },
    stream: (path, body, handlers, headers) =>
      streamRequest({ ...prepare('POST', path, headers), body: writeBody(body) }, handlers),
    setServer(server) {
      options.server = server
    },
    setCustomHeaders(headers) {
      options.customHeaders = { ...options.customHeaders, ...headers }
    },
  }
}

const defaultRequestHeaders = (): HeaderMap => ({
  'content-type': 'application/json',
  'x-zorvex-trace-id': randomHex32(),
})

function readOptions(options: CallOptions = {}, known: (keyof RequestOptions)[]): RequestOptions {
  if (typeof options === 'string')
    return { loading: options }
  return known.some(name => name in options) ? options : { headers: options as HeaderMap }
}

function writeBody(body: unknown): string | undefined {
  return typeof body === 'string' ? body : writeJson(body)
}
