import { accountApi } from '@/api/account'
import { platformOrder } from '@/api/query'
import type { Id } from '@/api/types'
import { isPage, openPage, readAddress, writeStored } from '@/platform'
import { ossBaseUrl } from '@/settings'
import { readBannerLink } from './banner-link'
import { pageRows } from './page-rows'
import { openAdvisoryGroupMiniProgram } from './phone'
import { openImagePreview } from './preview'

declare module '@/platform/storage' {
  interface StoredValues {
    /** The index of the video that a banner opened last. */
    videoIndex: string
  }
}

export interface HomeBannerEntry {
  /** Missing for the default picture that is shown if there are no banners. */
  id?: Id
  /** A full URL. */
  image: string
  title?: string
  /** What a tap opens. */
  net_path?: string
  /** The full URL of a video that is shown instead of a picture; `image` is then its preview picture. */
  URL_video?: string
}

export type BannerPlace = '商家权益' | '商城端' | '商城端商品区' | '热销好煤' | '煤市资讯' | '金牌分析师' | '大屏' | '查煤矿' | '找煤'

/** The banners that the back end shows in one place of the app. */
export async function loadBanners(type: BannerPlace): Promise<HomeBannerEntry[]> {
  const banners = await pageRows(accountApi.getBanner({
    page: 1,
    size: 100,
    param: [{ field: 'type', value: type }, { field: 'status', value: 1 }, ...type === '煤市资讯' ? [{ field: 'show', value: 1 }] : []],
    sort: platformOrder,
  }))
  return banners.map(({ id, name, net_path, banner_img_url, video_url }) => banner_img_url || !video_url
    ? { id, title: name, net_path, image: ossBaseUrl + banner_img_url }
    : { id, title: name, net_path, image: `${ossBaseUrl}${video_url}?x-oss-process=video/snapshot,t_0,f_jpg`, URL_video: ossBaseUrl + video_url })
}

/** Opens the link of a banner. False if the app has no such page. */
export async function openBannerLink({ net_path = '' }: HomeBannerEntry): Promise<boolean> {
  const link = readBannerLink(net_path)
  if (link.isAdvisoryGroup) {
    await openAdvisoryGroupMiniProgram()
    return true
  }
  if (!await isPage(readAddress(link.address).route))
    return false
  if (await openPage(link.address) && link.videoIndex)
    writeStored('videoIndex', link.videoIndex)
  return true
}

/** Opens the link of a banner or, if that leads nowhere, its picture in full screen. */
export async function openBanner(banner: HomeBannerEntry): Promise<void> {
  if (!await openBannerLink(banner))
    await openImagePreview({ imagePath: banner.image })
}
