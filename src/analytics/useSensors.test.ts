/*
 * Checks what is sent to the analytics plug-in, and how page switches are described. The first
 * part runs sensorsTrack against a mocked platform, whose user, route and plug-in come from the
 * shared `state`, so a test can change them between calls. The second part calls
 * createPageSwitchLog directly with fixed times and needs no plug-in.
 */
import { beforeEach, describe, expect, it, vi } from 'vitest'
import { createPageSwitchLog } from './page-switch'

const state = vi.hoisted(() => ({ user: undefined as object | undefined, route: 'pages/index/index', plugin: undefined as object | undefined }))

vi.mock('@/settings', () => ({ analyticsEndpoint: 'https://collect.example/ghost-sa/bv' }))
vi.mock('@/platform', () => ({
  loadAnalytics: async () => state.plugin,
  // Changes the route while the network type is read. The page id is taken after that wait, so it
  // becomes "pages_mine_mine".
  networkType: async () => {
    state.route = 'pages/mine/mine'
    return 'wifi'
  },
  pageStack: () => [{ route: state.route, query: {} }],
  readDevice: () => ({ os: 'android', osVersion: '', brand: 'unknown', model: 'P', id: 'd', appId: 'a', appVersion: '1', carrier: '' }),
  readStored: () => state.user,
  whenNavigating: () => {},
}))

describe('recording an event', () => {
  const plugin = { initSDK: vi.fn(), track: vi.fn(), flush: vi.fn() }

  beforeEach(() => {
    state.user = state.plugin = undefined
    state.route = 'pages/index/index'
  })

  it('records the user, the page and the phone, and starts the plug-in once it is available', async () => {
    const { sensorsTrack } = await import('./useSensors')
    const warn = vi.spyOn(console, 'warn').mockReturnValue()
    await sensorsTrack('lost')
    expect(warn).toHaveBeenCalledWith('sensorsNative 插件未正确初始化')

    // The failed start was forgotten, so the plug-in is looked for again. The two simultaneous
    // events share one start, hence one initSDK but two flushes.
    state.plugin = plugin
    await Promise.all([sensorsTrack('home_page_banner', { brand: 'mine' }, { category: 'click' }), sensorsTrack('bare')])
    expect(plugin.initSDK).toHaveBeenCalledOnce()
    expect(plugin.flush).toHaveBeenCalledTimes(2)
    expect(plugin.track.mock.calls.map(([name]) => name)).toEqual(['click_home_page_banner', 'bare'])
    // The event's own brand replaces that of the phone, and the empty OS version becomes
    // "unknown".
    expect(plugin.track.mock.calls[0]![1]).toMatchObject({
      user_is_login: 0,
      bv_user_id: null,
      bv_company_id: null,
      os_version: 'unknown',
      network_type: 'wifi',
      page_id: 'pages_mine_mine', // the page on top after the network type was read
      brand: 'mine',
    })

    state.user = { id: 5, user_id: 5, buyerCompany: { id: 8 } }
    await sensorsTrack('again')
    expect(plugin.track.mock.lastCall![1]).toMatchObject({ user_is_login: 1, bv_user_id: 5, u_user_id: 5, bv_company_id: 8 })
  })
})

describe('page switches', () => {
  it('are recorded one after the other, without private data', () => {
    const record = createPageSwitchLog(1000)
    // The target comes first, then the page being left. The stay is 1500 - 1000 = 500.
    expect(record('pages/index/index', 'pages/open-screen-ad/open-screen-ad', 1500)).toEqual({
      from_page: '/pages/open-screen-ad/open-screen-ad',
      from_title: '',
      from_query: '{}',
      to_page: '/pages/index/index',
      to_title: '首页',
      to_query: '{}',
      stay_time: 500,
    })
    // Without a current route, the previous target counts as the page being left, and the stay is
    // 1600 - 1500 = 100. Private values are blanked but their keys remain, text after a second "="
    // is dropped, and a malformed "%" stays as it is.
    const secret = record('/a/b?id=1&data=%7B%22id_card%22%3A1%7D&mobile=13800000003&obj=x&token=t&empty&name=%E5%91%A8&type=%E5%9D%97%E7%85%A4=x&from=%', undefined, 1600)
    expect(secret).toMatchObject({ from_title: '首页', stay_time: 100 })
    expect(JSON.parse(secret.to_query)).toEqual({ id: '1', data: '', mobile: '', obj: '', token: '', empty: '', name: '', type: '块煤', from: '%' })
    expect(record('/pages/mine/mine', undefined)).toMatchObject({ from_page: '/a/b', from_query: secret.to_query, to_title: '我的页' })
  })
})
