import type { GoodsItem } from '@/api/records/goods'
import { ossBaseUrl } from '@/settings'
import { splitList } from '@/utils/text'
import type { PlatformSource } from './sources'

/** Converts a product of the mall to the field names of blending. */
export function toPlatformSource(goods: GoodsItem): PlatformSource {
  const time = goods.update_time || goods.create_time
  const [picture] = splitList(goods.picture_product_urls)
  return {
    ...goods,
    name: goods.goods_show_name,
    create_time: time,
    update_time: time,
    heat_value: goods.calorific_value,
    sulfur_content: goods.sulfur_value,
    price: goods.goods_price,
    // The list doesn't show these, but a blend needs them.
    moisture_content: goods.moisture_value,
    ash_content: goods.ash_value,
    volatile_content: goods.volatilize_value,
    icon: picture ? ossBaseUrl + picture : '',
  }
}
