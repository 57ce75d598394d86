import type { CoalSourceEntity } from '@/api/records/coal-sources'
import type { GoodsItem } from '@/api/records/goods'
import type { MediaItem, Medium } from '@/blocks/media/bv-uni-swiper/media-items'
import { ossBaseUrl } from '@/settings'
import { splitList } from '@/utils/text'

/** The back end sends some media as full URLs, others as paths in the object store. */
export function toFullMediaUrl(path?: string | null): string {
  return !path || path.startsWith('http') ? path ?? '' : ossBaseUrl + path
}

/** The URL of a video's first frame, which the object store generates. */
export function toVideoSnapshotUrl(path?: string | null, burn = false): string {
  return path ? `${toFullMediaUrl(path.split('?')[0])}?x-oss-process=video/snapshot,t_0,f_jpg${burn ? '&burn=1' : ''}` : ''
}

/** The source's video first, then its pictures. */
export function buildDetailMediaList({ picture_urls, video_url }: CoalSourceEntity, extra: readonly Medium[] = []): Medium[] {
  return [...video_url ? [toVideoSnapshotUrl(video_url)] : [], ...splitList(picture_urls).map(toFullMediaUrl), ...extra]
}

type BurntGoods = Pick<GoodsItem, 'product_id' | 'burn_video' | 'burn_video_cover_url'> & { goods_state?: boolean | number }

/** Videos of burning coal, for the goods on sale. Only the first goods of each product count, and no video is repeated. */
export function collectTryBurnVideos(goods: readonly BurntGoods[]): MediaItem[] {
  const products = new Set<unknown>()
  const videos = new Map<string, MediaItem>()
  for (const { goods_state, product_id, burn_video, burn_video_cover_url } of goods) {
    if (Number(goods_state) !== 1 || product_id && products.has(product_id))
      continue
    products.add(product_id)
    for (const path of splitList(burn_video)) {
      const videoUrl = toFullMediaUrl(path)
      if (!videos.has(videoUrl))
        videos.set(videoUrl, { imageUrl: toFullMediaUrl(burn_video_cover_url) || toVideoSnapshotUrl(path, true), videoUrl, mediaTag: 'burn' })
    }
  }
  return [...videos.values()]
}

/** Converts a plain-text introduction to HTML. Text that is HTML already stays as it is. */
export function textToRichHtml(text: unknown): string {
  if (typeof text !== 'string' || /<[a-z][^>]*>/i.test(text))
    return typeof text === 'string' ? text : ''
  return text.replaceAll('&', '&amp;').replaceAll('<', '&lt;').replaceAll('>', '&gt;').replaceAll('\r\n', '\n').replaceAll('\n', '<br>')
}
