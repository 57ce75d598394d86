/*
 * Checks `sensorsClick` against a mocked platform, whose navigation hook is captured so that the
 * test can play navigations itself.
 */
import { expect, it, vi } from 'vitest'
import { installSensorsClick, sensorsClick } from './sensorsClick'

/**
 * `vi.mock` calls are moved above the imports, so what their factories use has to be created in
 * `vi.hoisted`.
 */
const { track, steps } = vi.hoisted(() => ({ track: vi.fn(), steps: [] as ((step: object) => void)[] }))

vi.mock('./useSensors', () => ({ sensorsTrack: track }))
vi.mock('@/platform', async () => ({
  readAddress: (await import('@/platform/address')).readAddress,
  pageStack: () => [{ route: 'pages/index/index' }, { route: 'pages/mine/mine' }],
  readStored: () => ({ user_id: 5 }),
  whenNavigating: ({ before }: { before(step: object): void }) => steps.push(before),
}))

it('records taps once the home page is set up, with the page\'s query but without phone numbers', () => {
  sensorsClick('too_early')
  expect(track).not.toHaveBeenCalled()

  installSensorsClick()
  steps[0]!({ kind: 'open', address: '/pages/a/a?id=1&mobile=13800000003' })
  // Going back must leave the recorded query alone, so `page_params` below still comes from the
  // opened page.
  steps[0]!({ kind: 'back', address: '/pages/b/b?id=2' })
  sensorsClick('mine_click', { tab: 2 })
  expect(track).toHaveBeenCalledExactlyOnceWith('mine_click', expect.objectContaining({
    page_id: 'pages_mine_mine',
    last_page_id: 'pages_index_index',
    page_params: '{"id":"1","mobile":""}',
    user_is_login: 1,
    tab: 2,
  }))
})
