import type { GoodsItem } from '@/api/records/goods'
import type { ShareRequest } from '@/platform'
import { ossBaseUrl, shareWebBase } from '@/settings'
import { isHttpUrl } from '@/utils/url'
import { firstPath } from '@/utils/goods-text'
import { sharedMiniProgram } from '@/utils/share'
import { isSlimeOrGangue } from './facts'
import { readMedia } from './media'

/** Friends receive a card that opens the mini program. Moments (朋友圈) show a link to the web page. */
export function describeShare(goods: GoodsItem, scene: ShareRequest['scene']): ShareRequest {
  const { id, goods_show_name, goods_price, settlement_mode, product_type } = goods
  const unit = product_type === '地图' ? '元' : `元/吨${settlement_mode === '一票' ? '' : '（含税）'}`
  const title = `${goods_price}${unit}${goods_show_name}`
  const page = `/subPackages/mine-package/goods-details/goods-details?id=${id}`
  if (scene === 'WXSceneSession')
    return { provider: 'weixin', scene, type: 5, title, miniProgram: sharedMiniProgram(page) }
  const heat = isSlimeOrGangue(goods) ? goods.lower_calorific_value : goods.calorific_value
  return { provider: 'weixin', scene, type: 0, title, href: `${shareWebBase}/#${page}`, summary: heat ? `${goods_show_name}\n热值：${heat}kCal` : goods_show_name }
}

export function sharedPicture(goods: GoodsItem): string | undefined {
  const path = firstPath(goods.picture_product_urls)
  return path ? isHttpUrl(path) ? path : ossBaseUrl + path : readMedia(goods).covers[0]
}
