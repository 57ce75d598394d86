import type { GoodsItem } from '@/api/records/goods'
import { ossBaseUrl } from '@/settings'
import { splitList } from '@/utils/text'

export interface GoodsMedia {
  /** The posters of the videos, then the pictures. */
  covers: string[]
  videos: string[]
}

const videoFields = [
  { field: 'video_url', cover: 'video_cover_details_url', coversAll: true },
  { field: 'burn_video', cover: 'burn_video_cover_url', coversAll: true },
  { field: 'explore_video', cover: 'explore_video_cover_url', coversAll: false },
] as const

export function readMedia(goods: Partial<GoodsItem>): GoodsMedia {
  const videos = videoFields.flatMap(({ field, cover, coversAll }) =>
    splitList(goods[field]?.split('?')[0]).map((path, i) => ({
      video: ossBaseUrl + path,
      poster: ossBaseUrl + (goods[cover] && (coversAll || i === 0) ? goods[cover] : `${path}?x-oss-process=video/snapshot,t_0,f_jpg,ar_auto`),
    })))
  return {
    covers: [...videos.map(({ poster }) => poster), ...splitList(goods.picture_product_urls).map(path => ossBaseUrl + path)],
    videos: videos.map(({ video }) => video),
  }
}

const pictureGroups = ['优惠活动图', '商品主图', '优势特点图', '使用说明图', '产品数据图'] as const

/** The inspection report first, then the seller's pictures group by group. */
export function readDetailPictures({ picture_inspect_url, goods_detail }: Partial<GoodsItem>): string[] {
  const paths = pictureGroups.flatMap(group => goods_detail?.[group] ?? []).map(({ picture_address }) => picture_address)
  return [picture_inspect_url, ...paths].filter(Boolean).map(path => ossBaseUrl + path)
}
