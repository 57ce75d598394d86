/*
 * Gathers the requests of the community pages: reading and writing posts, likes, follows,
 * complaints and a few company lookups. The entries hold no state, so a page has to update its own
 * counts and flags after a like or a follow.
 */
import { client } from './client'
import type { CollectedPost, FollowTarget, MemberCounts, Post, PostComplaint, PostForm, PostLike, UserAttention } from './records/community'
import type { CompanyVipOrder } from './records/user'
import { defineService, get, page, post, postEmpty } from './service'
import type { Id } from './types'

/**
 * Adding and cancelling take the same type, `PostLike` for likes and `FollowTarget` for follows,
 * so one object serves both directions. Hot words may be plain strings or objects whose `word` is
 * missing, and the whole list may be null. `selectPostRights` can answer null as well as a number,
 * so a test for 0 alone doesn't cover it. `deletePost` goes through `get` although it changes
 * data, so it must not be called just to look something up.
 */
export const communityApi = defineService(client, {
  getAListOfRecommendations: page<Post>('/post/get_a_list_of_recommendations'),
  getPostList: page<Post>('/post/get_post_list'),
  getSearchHotWords: postEmpty<(string | { word?: string })[] | null>('/post/get_search_hot_words'),
  addPost: post<PostForm>('/post/add_post', '发布中...'),
  addGiveALikePost: post<PostLike>('/give_a_like/add_give_a_like_post'),
  cancelGiveALikePost: post<PostLike>('/give_a_like/cancel_give_a_like_post'),
  getViews: post<{ type_id: Id; cache_user_id?: Id }>('/post/get_views'),
  getFocusOn: post<{ user_id?: Id; user_company_id?: Id }, MemberCounts | null>('/focus_on/get_focus_on'),
  allPosts: page<Post>('/post/all_posts'),
  allPostsCollect: page<CollectedPost>('/post/all_posts_collect'),
  postDetails: get<{ id: Id; user_id?: Id }, Post>('/post/post_details'),
  addFocusOn: post<FollowTarget>('/focus_on/add_focus_on'),
  cancelFocusOn: post<FollowTarget>('/focus_on/cancel_focus_on'),
  deletePost: get<{ id: Id }>('/post/delete_post'),
  getUserAttentionList: page<UserAttention>('/user_attention/get_user_attention_list'),
  getBuyerCompanyPhone: get<{ user_id: Id }, string>('/buyer_company/get_buyer_company_phone'),
  selectPostRights: get<{ im_buyer_company_id: Id }, number | null>('/post/select_post_rights'),
  addPostFeedBack: post<PostComplaint>('/post_feed_back/add_post_feed_back'),
  getUnPassedPostList: get<void, Post[] | null>('/post/get_un_passed_post_list'),
  getCompanyVipOrderFinish: get<{ id: Id }, CompanyVipOrder | null>('/buyer_company_vip/get_company_vip_order_finish'),

  // Operations that no page uses yet. The sample back end may lack them.
  whetherToFocusOn: get('/user_attention/whether_to_focus_on'),
  commentDetails: page('/comments_post/comment_details'),
  selectCommentsAndReplyCount: get('/comments_post/select_comments_and_reply_count'),
  addComments: post('/comments_post/add_comments'),
  allReply: post('/reply/all_reply'),
  addReply: post('/reply/add_reply'),
  shieldInformation: post('/post/shield_information'),
  getFocusOnByUser: post('/focus_on/get_focus_on_by_user'),
  getAllPostsByUserId: post('/post/get_all_posts_by_user_id'),
})
