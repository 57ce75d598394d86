import { client } from './client'
import type { ProductExplain } from './records/guides'
import { defineService, get, page, post, postEmpty } from './service'

export const findGoodsApi = defineService(client, {
  getProductExplainList: page<ProductExplain>('/product_explain/get_product_explain_list'),
  getFindGoodsList: page('/find_goods/get_find_goods_list'),
  addFindGoodsViews: post('/find_goods/add_find_goods_views'),
  addGiveALike: post('/give_a_like/add_give_a_like'),
  cancelGiveALike: post('/give_a_like/cancel_give_a_like'),
  commentDetails: page('/comments/comment_details', '加载中'),
  addComments: post('/comments/add_comments', '加载中'),
  getGetALikeList: page('/give_a_like/get_get_a_like_list', '加载中'),
  getFindGoodsById: get('/find_goods/get_find_goods_by_id'),
  getSearchHotWords: postEmpty('/find_goods/get_search_hot_words'),
})
