import type { GoodsItem } from '@/api/records/goods'
import { firstPath } from '@/utils/goods-text'

/** One second into a film there is something to see. */
const still = (video: string) => `${video}?x-oss-process=video/snapshot,t_1000,m_fast`

/** The media path that a card shows for its goods, and whether a film stands behind it. A cover made for the film comes first. */
export function coverOf(goods: Partial<GoodsItem>): { picture: string; plays: boolean } {
  const video = firstPath(goods.video_url)
  return video
    ? { picture: goods.video_cover_url || goods.video_cover_list_url || goods.explore_video_cover_url || still(video), plays: true }
    : { picture: firstPath(goods.picture_product_urls), plays: false }
}
