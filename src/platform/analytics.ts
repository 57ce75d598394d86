import { analyticsEndpoint, isSample } from '@/settings'
import { withoutSecrets } from './analytics-filter'
import { whenAppHidden } from './foreground'

export interface AnalyticsPlugin {
  initSDK(settings: object): void
  track(event: string, properties: object): void
  /** Sends soon what has gathered. */
  flush?(): void
}

export interface RecordedEvent { event: string; time: number; properties: Record<string, unknown> }

/**
 * As it was when it happened. What is secret is taken out before anybody reads it, not at once: searching every text
 * takes a while, and the first events come just when a launch shows its first goods.
 */
interface KeptEvent { event: string; time: number; properties: string }

const withoutItsSecrets = ({ properties, ...kept }: KeptEvent): RecordedEvent =>
  ({ ...kept, properties: withoutSecrets(JSON.parse(properties)) as Record<string, unknown> })

const recorded: KeptEvent[] = []

/** Every event of this run, for people and tests to read; kept in development and tests alone. */
export const recordedEvents = (): RecordedEvent[] => recorded.map(withoutItsSecrets)

const settings = { server_url: analyticsEndpoint, flush_interval: 15_000, flush_bulkSize: 100, max_cache_size: 10_000 }

let waiting: KeptEvent[] = []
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
    const kept = { event, time: Date.now(), properties: JSON.stringify(properties) }
    waiting = [...waiting, kept].slice(-settings.max_cache_size)
    if (isSample)
      recorded.push(kept)
    if (waiting.length >= settings.flush_bulkSize)
      void send()
  },
  // What a tap opens comes first.
  flush: () => soon ??= setTimeout(() => {
    soon = undefined
    void send()
  }, 500),
}

export async function loadAnalytics(): Promise<AnalyticsPlugin | undefined> {
  return plugin
}

/** One request at a time: what comes meanwhile goes along with the next. What didn't arrive waits for its turn again. */
async function send(): Promise<void> {
  if (sending || !waiting.length)
    return
  sending = true
  const batch = waiting.splice(0, settings.flush_bulkSize)
  const arrived = await post(batch)
  sending = false
  if (!arrived)
    waiting.unshift(...batch)
  else if (waiting.length)
    void send()
}

const bodyOf = (batch: KeptEvent[]) => JSON.stringify(batch.map(withoutItsSecrets))

/** Any answer counts: what another site answers can't be read. */
async function post(batch: KeptEvent[]): Promise<boolean> {
  const body = bodyOf(batch)
  // As plain text the request needs no question before it. Short ones go on when the app is closed.
  return fetch(settings.server_url, { method: 'POST', mode: 'no-cors', credentials: 'omit', keepalive: body.length < 20_000, body })
    .then(() => true, () => false)
}

/** The browser delivers this also when the app is closed. */
function sendLast(): void {
  if (waiting.length && navigator.sendBeacon(settings.server_url, bodyOf(waiting)))
    waiting = []
}
