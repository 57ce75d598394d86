import { afterEach, expect, it, vi } from 'vitest'
import { loadAnalytics } from './analytics'

const phone = vi.hoisted(() => ({ hide: () => {} }))
vi.mock('@/settings', () => ({ analyticsEndpoint: 'https://collect.example/', isSample: false }))
vi.mock('./foreground', () => ({ whenAppHidden: (run: () => void) => phone.hide = run }))

const eventsOf = (body: unknown) => JSON.parse(body as string).map((record: { event: string }) => record.event)

afterEach(() => void vi.unstubAllGlobals())

it('loses no event: sends one batch after the other, tries again after a failure, and sends the rest when the app is left', async () => {
  const sent: string[][] = []
  const answers: { arrive(): void; fail(): void }[] = []
  vi.stubGlobal('addEventListener', vi.fn())
  vi.stubGlobal('fetch', (_: string, { body }: RequestInit) => {
    sent.push(eventsOf(body))
    return new Promise<void>((resolve, reject) => answers.push({ arrive: resolve, fail: () => reject(new Error('offline')) }))
  })
  const sendBeacon = vi.fn(() => true)
  vi.stubGlobal('navigator', { sendBeacon })
  const plugin = (await loadAnalytics())!
  plugin.initSDK({ flush_interval: 1e6 })
  const track = (event: string) => {
    plugin.track(event, {})
    plugin.flush!()
  }

  track('a')
  await expect.poll(() => sent).toEqual([['a']])
  track('b')
  track('c')
  answers[0]!.arrive()
  await expect.poll(() => sent).toEqual([['a'], ['b', 'c']])
  answers[1]!.fail()
  await expect.poll(() => {
    plugin.flush!()
    return sent[2]
  }).toEqual(['b', 'c'])
  answers[2]!.arrive()
  await new Promise(resolve => setTimeout(resolve))

  const filter = { tab: 1 }
  plugin.track('last', { token: 'abc', filter })
  filter.tab = 2
  phone.hide()
  phone.hide()
  expect(sendBeacon).toHaveBeenCalledExactlyOnceWith('https://collect.example/', expect.stringContaining('{"token":"","filter":{"tab":1}}'))
})
