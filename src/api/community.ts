import { client } from './client'
import type { FollowTarget, PostComplaint, PostLike, UserAttention } from './records/community'
import { defineService, get, page, post, postEmpty } from './service'
import type { Id } from './types'

export const communityApi = defineService(client, {
  getAListOfRecommendations: page('/post/get_a_list_of_recommendations'),
  getPostList: page('/post/get_post_list'),
  getSearchHotWords: postEmpty('/post/get_search_hot_words'),
  addPost: post('/post/add_post'),
  addGiveALikePost: post<PostLike>('/give_a_like/add_give_a_like_post'),
  cancelGiveALikePost: post<PostLike>('/give_a_like/cancel_give_a_like_post'),
  whetherToFocusOn: get('/user_attention/whether_to_focus_on'),
  commentDetails: page('/comments_post/comment_details'),
  selectCommentsAndReplyCount: get('/comments_post/select_comments_and_reply_count'),
  addComments: post('/comments_post/add_comments'),
  allReply: post('/reply/all_reply'),
  addReply: post('/reply/add_reply'),
  getViews: post('/post/get_views'),
  shieldInformation: post('/post/shield_information'),
  getFocusOn: post('/focus_on/get_focus_on'),
  allPosts: page('/post/all_posts'),
  allPostsCollect: page('/post/all_posts_collect'),
  postDetails: get('/post/post_details'),
  addFocusOn: post<FollowTarget>('/focus_on/add_focus_on'),
  cancelFocusOn: post<FollowTarget>('/focus_on/cancel_focus_on'),
  deletePost: get('/post/delete_post'),
  getUserAttentionList: page<UserAttention>('/user_attention/get_user_attention_list'),
  getBuyerCompanyPhone: get<{ user_id: Id }, string>('/buyer_company/get_buyer_company_phone'),
  selectPostRights: get('/post/select_post_rights'),
  addPostFeedBack: post<PostComplaint>('/post_feed_back/add_post_feed_back'),
  getUnPassedPostList: get<void>('/post/get_un_passed_post_list'),
  getCompanyVipOrderFinish: get('/buyer_company_vip/get_company_vip_order_finish'),
  getFocusOnByUser: post('/focus_on/get_focus_on_by_user'),
  getAllPostsByUserId: post('/post/get_all_posts_by_user_id'),
})
