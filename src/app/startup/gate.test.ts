import { expect, it, vi } from 'vitest'
import { followVersionCheck } from './gate'

const phone = vi.hoisted(() => ({ install: vi.fn(async () => {}), download: vi.fn(() => new Promise(resolve => setTimeout(resolve, 9000, { path: 'package' }))), stored: {} as Record<string, unknown> }))

vi.mock('@/settings', () => ({ isSample: false, productionApiBase: '' }))
vi.mock('@/platform', () => ({
  ask: async () => 'closed',
  download: phone.download,
  emit: () => {},
  phone: { app: { versionCode: 1, install: phone.install } },
  writeStored: (key: string, value: unknown) => phone.stored[key] = value,
}))

const silentUpdate = (edition_url = 'https://download.example/app.wgt') =>
  Promise.resolve({ status: 'upgrade' as const, data: { package_type: '1', edition_silence: 1, edition_url } })

it('installs a silent update only once for several callers, and only from a secure address', async () => {
  vi.useFakeTimers()
  vi.spyOn(console, 'error').mockReturnValue()
  phone.download.mockRejectedValueOnce(new Error('no network'))
  void followVersionCheck(silentUpdate())
  await vi.advanceTimersByTimeAsync(500)
  const check = silentUpdate()
  void followVersionCheck(check)
  void followVersionCheck(check)
  await vi.advanceTimersByTimeAsync(5000)
  void followVersionCheck(silentUpdate()) // the user has left the app and come back
  await vi.advanceTimersByTimeAsync(5000)
  expect(phone.install).toHaveBeenCalledExactlyOnceWith('package')
  expect(phone.stored).toEqual({ startupUpgradePrompted: true, startupVersionCheckDone: true })

  void followVersionCheck(silentUpdate('http://download.example/app.wgt'))
  void followVersionCheck(silentUpdate(''))
  await vi.advanceTimersByTimeAsync(500)
  expect(phone.download).toHaveBeenCalledTimes(2)
  vi.useRealTimers()
})
