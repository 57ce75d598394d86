import type { GoodsItem } from '@/api/records/goods'
import { firstPath } from '@/utils/goods-text'

/** A frame of the video. It is taken after one second, when there is something to see. */
const frameOf = (video: string) => `${video}?x-oss-process=video/snapshot,t_1000,m_fast`

/** The path of the picture on a product's card, and whether the product has a video. A cover made for the video is preferred to one of its frames. */
export function coverOf(goods: Partial<GoodsItem>): { picture: string; plays: boolean } {
  const video = firstPath(goods.video_url)
  return video
    ? { picture: goods.video_cover_url || goods.video_cover_list_url || goods.explore_video_cover_url || frameOf(video), plays: true }
    : { picture: firstPath(goods.picture_product_urls), plays: false }
}
