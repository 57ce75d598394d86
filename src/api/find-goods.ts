import { client } from './client'
import type { ProductExplain } from './records/guides'
import type { CoalVideo, NewVideoComment, VideoComment, VideoLike } from './records/videos'
import { defineService, get, loadingBar, page, post, postEmpty } from './service'
import type { Id } from './types'

/** Exported for the page of a single video, which uses a client of its own. */
export const findGoodsOperations = {
  getProductExplainList: page<ProductExplain>('/product_explain/get_product_explain_list'),
  getFindGoodsList: page<CoalVideo>('/find_goods/get_find_goods_list'),
  addFindGoodsViews: post<{ id: Id }>('/find_goods/add_find_goods_views'),
  addGiveALike: post<VideoLike>('/give_a_like/add_give_a_like'),
  cancelGiveALike: post<VideoLike>('/give_a_like/cancel_give_a_like'),
  commentDetails: post<{ to_id: Id }, VideoComment[]>('/comments/comment_details', loadingBar),
  addComments: post<NewVideoComment>('/comments/add_comments', '加载中'),
  getGetALikeList: page<{ findGoods?: CoalVideo }>('/give_a_like/get_get_a_like_list', loadingBar),
  getFindGoodsById: get<{ id: Id; user_id: Id }, CoalVideo>('/find_goods/get_find_goods_by_id'),
  getSearchHotWords: postEmpty<string[]>('/find_goods/get_search_hot_words'),
}

export const findGoodsApi = defineService(client, findGoodsOperations)
