import { goodsApi } from '@/api/goods'
import type { GoodsFollow, GoodsItem } from '@/api/records/goods'
import type { Id } from '@/api/types'
import { readStored } from '@/platform'
import { pageRows } from '@/utils/page-rows'
import { useRemoteToggle } from './useRemoteToggle'
import { userId } from './useUser'

/** The record of an item among the user's favourites. */
export const findGoodsFavorite = async (goods_id?: Id): Promise<GoodsFollow | undefined> => (await pageRows(goodsApi.selectBuyerFollowSellerGoodsPage({
  page: 1,
  size: 10,
  param: [
    { field: 'goods_id', operation: '=', value: goods_id },
    { field: 'buyer_user_id', operation: '=', value: userId() },
  ],
})))[0]

type Collected = Pick<GoodsItem, 'id'> & Partial<Pick<GoodsItem, 'product_id' | 'seller_id' | 'seller_company_name'>>

/** Adds an item of the mall to the user's favourites, or removes it. */
export const useGoodsFavorite = () => useRemoteToggle<Collected>({
  on({ id: goods_id, product_id, seller_id: seller_company_id, seller_company_name }) {
    const { id: buyer_user_id, buyerCompany } = readStored('userInfo') ?? {}
    return goodsApi.insertBuyerFollowSellerGoods({
      goods_id,
      buyer_user_id,
      buyer_current_company_id: buyerCompany?.id,
      buyer_current_company_name: buyerCompany?.company_name,
      product_id,
      seller_company_id,
      seller_company_name,
    })
  },
  async off({ id }) {
    const entry = await findGoodsFavorite(id)
    return entry ? goodsApi.delBuyerFollowSellerGoods({ id: entry.id }) : { ok: true, msg: '已取消收藏', data: undefined }
  },
  isOn: async ({ id }) => Boolean(await findGoodsFavorite(id)),
  texts: ['收藏成功', '已取消收藏'],
})
