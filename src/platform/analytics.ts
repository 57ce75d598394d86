import { analyticsEndpoint, isSample } from '@/settings'
import { withoutSecrets } from './analytics-filter'
import { whenAppHidden } from './foreground'

export interface AnalyticsPlugin {
  initSDK(settings: object): void
  track(event: string, properties: object): void
  /** Sends the collected events soon. */
  flush?(): void
}

export interface RecordedEvent { event: string; time: number; properties: Record<string, unknown> }

const settings = { server_url: analyticsEndpoint, flush_interval: 15_000, flush_bulkSize: 100, max_cache_size: 10_000 }

/**
 * New events, exactly as recorded. Secrets are removed a little later: searching every text takes a while, and the first events
 * are recorded just when the app is about to show its first page.
 */
const fresh: { event: string; time: number; properties: string }[] = []
let waiting: RecordedEvent[] = []
const recorded: RecordedEvent[] = []
let sending = false
let started = false
let soon: ReturnType<typeof setTimeout> | undefined

const plugin: AnalyticsPlugin = {
  initSDK(given) {
    Object.assign(settings, given)
    if (started)
      return
    started = true
    setInterval(() => void send(), settings.flush_interval)
    whenAppHidden(sendLast)
    addEventListener('pagehide', sendLast)
  },
  track(event, properties) {
    fresh.push({ event, time: Date.now(), properties: JSON.stringify(properties) })
    if (waiting.length + fresh.length >= settings.flush_bulkSize)
      void send()
  },
  // Waits a moment, so that a page opened by a tap loads first.
  flush: () => soon ??= setTimeout(() => {
    soon = undefined
    void send()
  }, 500),
}

export async function loadAnalytics(): Promise<AnalyticsPlugin | undefined> {
  return plugin
}

function takeFresh(): void {
  const events = fresh.splice(0).map(({ properties, ...rest }) =>
    ({ ...rest, properties: withoutSecrets(JSON.parse(properties)) as Record<string, unknown> }))
  waiting = [...waiting, ...events].slice(-settings.max_cache_size)
  if (isSample)
    recorded.push(...events)
}

/** Every event since the app was started, for people and tests to read. Only kept in development and tests. */
export function recordedEvents(): readonly RecordedEvent[] {
  takeFresh()
  return recorded
}

/** Sends one request at a time. When it fails, its events go back to `waiting`. */
async function send(): Promise<void> {
  takeFresh()
  if (sending || !waiting.length)
    return
  sending = true
  const batch = waiting.splice(0, settings.flush_bulkSize)
  const arrived = await post(batch)
  sending = false
  if (!arrived)
    waiting.unshift(...batch)
  else
    void send()
}

/** Any response counts as success: the app can't read the response of another site. */
async function post(batch: RecordedEvent[]): Promise<boolean> {
  const body = JSON.stringify(batch)
  // A body of plain text needs no CORS preflight. With `keepalive` short requests are completed even when the app is closed.
  return fetch(settings.server_url, { method: 'POST', mode: 'no-cors', credentials: 'omit', keepalive: body.length < 20_000, body })
    .then(() => true, () => false)
}

/** Sends the rest as a beacon, which the browser delivers even when the app is closed. */
function sendLast(): void {
  takeFresh()
  if (waiting.length && navigator.sendBeacon(settings.server_url, JSON.stringify(waiting)))
    waiting = []
}
