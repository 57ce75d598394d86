/*
 * Checks positioning and the opening of links against fakes of the browser's globals. The
 * simulated position is state of the tested module, so it is reset after each test along with the
 * stubbed globals.
 */
import { afterEach, expect, it, vi } from 'vitest'
import { locate, locationAccess, openExternal, setPosition } from './location'

afterEach(() => {
  setPosition(undefined)
  vi.unstubAllGlobals()
})

const measuring = (latitude: number, longitude: number) => vi.stubGlobal('navigator', {
  geolocation: { getCurrentPosition: (found: (position: object) => void) => found({ coords: { latitude, longitude } }) },
})

it('converts the position to the system of Chinese maps', async () => {
  measuring(39.6, 109.8)
  const place = await locate()
  // Three digits allow a difference below 0.0005, so the unconverted 39.6 would fail.
  expect(place.latitude).toBeCloseTo(39.6012, 3)
  expect(place.longitude).toBeCloseTo(109.8058, 3)
  expect(await locate('wgs84')).toEqual({ latitude: 39.6, longitude: 109.8 })
  // A place outside China, where the conversion must change nothing.
  measuring(48.85, 2.35)
  expect(await locate()).toEqual({ latitude: 48.85, longitude: 2.35 })
})

it('asks the network when there is no satellite signal, but not after a refusal', async () => {
  // Code 1 equals `PERMISSION_DENIED`, which becomes 'refused' and ends `locate` after one call.
  const ask = vi.fn((_: unknown, failed: (error: object) => void, { enableHighAccuracy: _exact }: PositionOptions) => failed({ code: 1, PERMISSION_DENIED: 1 }))
  vi.stubGlobal('navigator', { geolocation: { getCurrentPosition: ask } })
  await expect(locate()).rejects.toMatchObject({ code: 'refused', nativeCode: 1 })
  expect(ask).toHaveBeenCalledTimes(1)
  // Code 3 becomes 'failed', so a second, less exact request follows.
  ask.mockImplementation((_, failed) => failed({ code: 3, PERMISSION_DENIED: 1 }))
  await expect(locate()).rejects.toMatchObject({ code: 'failed', nativeCode: 3 })
  // The first `true` is from the refused attempt, the other two values are from the retried one.
  expect(ask.mock.calls.map(([, , { enableHighAccuracy }]) => enableHighAccuracy)).toEqual([true, true, false])
})

it('uses a simulated position instead of the phone\'s own', async () => {
  setPosition({ latitude: 39.608, longitude: 109.781 })
  // The simulated point already is in GCJ-02, so it comes back unchanged.
  expect([await locate(), await locationAccess()]).toEqual([{ latitude: 39.608, longitude: 109.781 }, 'authorized'])
  setPosition('off')
  expect(await locationAccess()).toBe('off')
  await expect(locate()).rejects.toMatchObject({ code: 'missing' })
})

it('opens links only in browsers and map apps', () => {
  const open = vi.fn()
  const location = { href: '' }
  vi.stubGlobal('open', open)
  vi.stubGlobal('location', location)
  // Each link that isn't opened is logged, which would clutter the test output.
  vi.spyOn(console, 'error').mockImplementation(() => {})
  for (const link of ['javascript:alert(1)', 'file:///etc/passwd', 'intent://x', 'pages/index'])
    openExternal(link)
  expect([open.mock.calls.length, location.href]).toEqual([0, ''])
  openExternal('https://maps.example/?daddr=1,2')
  openExternal('baidumap://map/marker?location=1,2')
  // Still one call of `open`: the map link goes to `location.href` instead.
  expect([open.mock.calls.length, location.href]).toEqual([1, 'baidumap://map/marker?location=1,2'])
})
