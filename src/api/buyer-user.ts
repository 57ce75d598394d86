/*
 * Binds the buyer's account, feedback and label requests to the shared client. Most entries only
 * pair an address with its types, while the session check builds on the silent user lookup and
 * turns its failure into a yes or no. Callers get the back end's answer as a promise.
 */
import { client } from './client'
import type { HttpClient } from './http-client'
import type { UserLabelConfig } from './records/home'
import type { FeedbackRecord, NewFeedback } from './records/messages'
import type { UserInfo } from './records/user'
import type { RequestError } from './request-transport'
import { defineService, get, page, post, postEmpty, postWhole } from './service'
import type { ApiResponse, Id } from './types'

/** Shows the user no error, and no login page if the session has ended. */
const lookUpUser = (client: HttpClient) => (): Promise<ApiResponse<UserInfo>> =>
  client.get('/buyer_user/get_buyer_user_by_token', {}, { silentError: true })

export const buyerUserApi = defineService(client, {
  getBuyerUser: post<{ id: Id }, UserInfo>('/buyer_user/get_buyer_user'),
  lookUpUser,
  // Resolves to true for an answer that arrives without an error, whatever its `ok` field says,
  // since the body isn't read here.
  isSignedIn: client => (): Promise<boolean> => lookUpUser(client)().then(() => true, (error: RequestError) => {
    // Only a 401 means "signed out". A 503, for example, is thrown on, so that a failing server
    // isn't mistaken for an ended session.
    if (error.status === 401)
      return false
    throw error
  }),
  updateBuyerUser: postWhole<Pick<UserInfo, 'id' | 'name' | 'head_pic'>, UserInfo>('/buyer_user/update_buyer_user', '提交中...'),
  // Sends the request and nothing else: this entry itself clears no stored token.
  buyerUserLoginout: client => (): Promise<ApiResponse<unknown>> => client.post('/buyer_user/buyer_user_loginout', '', '提交中...'),
  addFeedback: post<NewFeedback>('/feedback/add_feedback', '提交中...'),
  getMyFeedbackList: page<FeedbackRecord>('/feedback/get_my_feedback_list'),
  getMyFeedbackDetail: post<{ id: Id }, FeedbackRecord>('/feedback/get_my_feedback_detail'),
  readFeedback: post<{ id: Id }>('/feedback/read_feedback'),
  getMyFeedbackUnreadCount: postEmpty<number>('/feedback/get_my_feedback_unread_count'),
  getUserLabelConfigList: postEmpty<UserLabelConfig>('/user_label_config/get_user_label_config_list'),
  updateBuyerUserLabel: post<{ id: Id; buyer_user_label: string; phone?: string }>('/user_label_config/update_buyer_user_label'),
  updateUserExtSkipFlagTime: post<{ id: Id }>('/user_label_config/update_user_ext_skip_flag_time'),

  // Operations that no page uses yet. The sample back end may lack them.
  updateBuyerUserHeadPic: get('/buyer_user/update_buyer_user_head_pic'),
  getMemberLevel: get<void>('/sale_order_detailed/get_member_level'),
})
