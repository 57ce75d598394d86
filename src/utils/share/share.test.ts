import { beforeEach, describe, expect, it, vi } from 'vitest'
import { buildCoalSourceSharePayload, pickShareImageUrl, resolveWechatShareImage, shareFun, sharePathToChat, toShareImageUrl } from './'

const phone = vi.hoisted(() => ({ download: vi.fn(), releaseFile: vi.fn(), share: vi.fn(), toast: vi.fn(), sensorsTrack: vi.fn() }))
vi.mock('./ShareSheet.vue', () => ({ default: {} }))
vi.mock('../phone', () => ({ miniProgramPath: (page: string) => `goto=${page}` }))
vi.mock('@/analytics/useSensors', () => ({ sensorsTrack: phone.sensorsTrack }))
vi.mock('@/composables/useUser', () => ({ userId: () => undefined }))
vi.mock('@/api/client', () => ({ currentApiBase: () => 'https://portal.example' }))
vi.mock('@/settings', () => ({
  ossBaseUrl: 'https://media.example/',
  imageCdnBase: 'https://cdn.example/',
  shareWebBase: 'https://share.example',
  miniProgramId: 'gh',
  shareCardFallbackUrl: 'https://share.example',
}))
vi.mock('@/platform', () => ({
  download: phone.download,
  releaseFile: phone.releaseFile,
  phone: { wechat: { share: phone.share } },
  startMask: () => () => {},
  toast: phone.toast,
  wasHandled: () => false,
  whenAppShown: () => () => {},
  abortIfPageLeft: (work: unknown) => work,
}))

beforeEach(() => {
  vi.resetAllMocks()
  vi.spyOn(console, 'warn').mockReturnValue()
  vi.useFakeTimers()
  return () => vi.useRealTimers()
})

describe('the picture of a card', () => {
  const kilobyte = 1024
  const card = { provider: 'weixin', type: 5, scene: 'WXSceneSession' } as const
  const inStore = 'https://media.example/a.png'

  /** Each entry of `sizes` is the size of one download, 0 for one that fails. */
  it.each([
    ['the first that is small enough', inStore, [100], '1'],
    ['a smaller one', inStore, [300, 0, 90], '3'],
    ['the last one, if WeChat still takes it', inStore, [300, 200, 150, 125], '4'],
    ['one that the back end makes', inStore, [300, 200, 150, 140, 100], '5'],
    ['none', inStore, [0, 0, 0, 0, 140], undefined],
    ['one from elsewhere that the back end makes', 'https://other.example/a.png', [100], '1'],
  ])('is %s', async (_, address, sizes, expected) => {
    for (const [i, size] of sizes.entries())
      phone.download.mockImplementationOnce(async () => size ? { path: String(i + 1), size: size * kilobyte } : Promise.reject(new Error('404')))
    const picture = resolveWechatShareImage(address, card)
    await (expected ? expect(picture).resolves.toBe(expected) : expect(picture).rejects.toThrow('分享图超限'))
    expect(phone.download).toHaveBeenCalledTimes(sizes.length)
  })

  it('is asked for with the store\'s parameters in place of earlier ones', async () => {
    phone.download.mockResolvedValue({ path: 'p', size: 1 })
    await resolveWechatShareImage('https://cdn.example/a.png?x-oss-process=image/resize,l_840&v=1#top', card)
    await resolveWechatShareImage('https://cdn.example/a.png?x-oss-process=image/resize,l_840', card)
    const step = 'x-oss-process=image/resize,m_fill,w_800,h_640,limit_0/quality,q_80/format,jpg'
    expect(phone.download.mock.calls).toEqual([[`https://cdn.example/a.png?v=1&${step}`], [`https://cdn.example/a.png?${step}`]])
  })

  it('reaches WeChat with its special characters encoded once', () => {
    expect(['', 'blob:x#.png', 'https://a.example/煤 %E7.png?a=1'].map(toShareImageUrl)).toEqual(['', 'blob:x#.png', 'https://a.example/%E7%85%A4%20%E7.png?a=1'])
  })
})

describe('sharing', () => {
  const offer = { title: 't', summary: '煤'.repeat(50), href: 'https://share.example/#/a?id=1', imageUrl: 'https://any.example/a.png', type: 'board' }

  it('tells the outcome, but not that the user changed their mind', async () => {
    for (const outcome of ['done', 'failed', 'cancelled'])
      phone.share.mockResolvedValueOnce(outcome)
    for (let shares = 0; shares < 3; shares++)
      await shareFun({ ...offer, scene: 'WXSceneTimeline' })
    expect(phone.share.mock.lastCall![0]).toMatchObject({ type: 0, href: `${offer.href}&sharer_id=`, summary: '煤'.repeat(44), imageUrl: offer.imageUrl })
    expect(phone.toast.mock.calls).toEqual([['分享成功'], ['分享失败']])
    expect(phone.sensorsTrack).toHaveBeenCalledExactlyOnceWith('board_share_timeline', expect.anything(), { category: 'click' })
  })

  it('shares no card without a picture that WeChat takes', async () => {
    phone.download.mockRejectedValue(new Error('offline'))
    await sharePathToChat({ ...offer, miniUrl: '/a', scene: 'WXSceneSession' })
    expect(phone.share).not.toHaveBeenCalled()
    expect(phone.toast).toHaveBeenCalledWith('分享图超限')
  })
})

describe('a coal source', () => {
  it('is shared with what is known of it', () => {
    expect(buildCoalSourceSharePayload(' 集运站 ', { id: 3, picture_urls: ' , ,a/b.png' }, { userId: 9, ossHost: 'https://media.example/' })).toEqual({
      title: '集运站',
      summary: '隶属公司:未知\n装车方式:未知\n装车费:未知',
      imageUrl: 'https://media.example/a/b.png?x-oss-process=image/resize,l_840',
      href: 'https://share.example/#subPackages/mine-package/SearchCoal/station-detail?coaltype=集运站&id=3&sharer_id=9',
      miniUrl: '/subPackages/package-two/SearchCoal/station-detail?coaltype=集运站&id=3&share_id=9',
      type: 'search_coal_station',
      entityId: 3,
      entityType: 'station',
    })
    const mine = buildCoalSourceSharePayload('mine', { name: '', short_name: '某矿', calorific_range: '0' }, { search: 'true' })
    expect([mine.title, mine.summary, mine.miniUrl]).toEqual(['某矿', '生产状态:未知\n开采方式:未知\n热值范围:0', '/subPackages/package-two/SearchCoal/details?coaltype=煤矿&search=true&id='])
    expect(buildCoalSourceSharePayload(undefined, null, { userId: 9 }).miniUrl).toBe('/subPackages/package-two/SearchCoal/index?share_id=9')
  })

  it.each([
    [undefined, 'https://cdn.example/img/defaul-coal.png'],
    ['a.png', 'https://cdn.example/img/defaul-coal.png'],
    [[' ', 5, 'https://a.example/b.png'], 'https://a.example/b.png?x-oss-process=image/resize,l_840'],
    ['https://a.example/b.png?x-oss-process=image/resize,w_1', 'https://a.example/b.png?x-oss-process=image/resize,w_1'],
  ])('%o is shown as %s', (pictures, address) => expect(pickShareImageUrl(pictures)).toBe(address))
})
