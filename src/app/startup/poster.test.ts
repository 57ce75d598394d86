import { expect, it, vi } from 'vitest'
import { forgetOpenScreenAdAsset, refreshOpenScreenAd } from './poster'

const server = vi.hoisted(() => ({ poster: {} as object }))
const phone = vi.hoisted(() => ({ download: vi.fn(async () => ({ path: 'picture' })), stored: {} as Record<string, unknown> }))

vi.mock('@/settings', () => ({ ossBaseUrl: 'https://media.example/' }))
vi.mock('@/api/open-screen-poster', () => ({ openScreenPosterApi: { getCurrentForApp: async () => server.poster } }))
vi.mock('@/platform', () => ({
  download: phone.download,
  releaseFile: () => {},
  emit: () => {},
  keepFile: async (path: string) => path,
  readStored: (key: string) => phone.stored[key],
  removeStored: (key: string) => delete phone.stored[key],
  writeStored: (key: string, value: unknown) => phone.stored[key] = value,
}))

it('downloads the picture only if it is new, changed or missing, not at every return to the app', async () => {
  const poster = { id: 1, start_time: '2000-01-01 00:00:00', end_time: '2999-01-01 00:00:00', picture_url: 'a.png' }
  for (const [sent, downloads] of [
    [poster, 1],
    [{ ...poster, net_path: '/pages/mine/mine' }, 1],
    [{ ...poster, update_time: '2026-01-01 08:00:00' }, 2],
    [{ ...poster, picture_url: 'b.png' }, 3],
  ] as const) {
    server.poster = sent
    await refreshOpenScreenAd()
    await refreshOpenScreenAd()
    expect(phone.download).toHaveBeenCalledTimes(downloads)
    expect(phone.stored.openScreenAdConfig).toEqual(sent)
  }
  forgetOpenScreenAdAsset()
  await refreshOpenScreenAd()
  expect(phone.download).toHaveBeenCalledTimes(4)
})
