import { client } from './client'
import { defineService, get, post, postEmpty } from './service'
import type { ApiResponse } from './types'

export const buyerUserApi = defineService(client, {
  getBuyerUser: post('/buyer_user/get_buyer_user'),
  updateBuyerUser: post('/buyer_user/update_buyer_user', '提交中...'),
  updateBuyerUserHeadPic: get('/buyer_user/update_buyer_user_head_pic'),
  buyerUserLoginout: client => (): Promise<ApiResponse<unknown>> => client.post('/buyer_user/buyer_user_loginout', '', '提交中...'),
  addFeedback: post('/feedback/add_feedback', '提交中...'),
  getMyFeedbackList: post('/feedback/get_my_feedback_list'),
  getMyFeedbackDetail: post('/feedback/get_my_feedback_detail'),
  readFeedback: post('/feedback/read_feedback'),
  getMyFeedbackUnreadCount: postEmpty('/feedback/get_my_feedback_unread_count'),
  getMemberLevel: get<void>('/sale_order_detailed/get_member_level'),
  getUserLabelConfigList: post('/user_label_config/get_user_label_config_list'),
  updateBuyerUserLabel: post('/user_label_config/update_buyer_user_label'),
  updateUserExtSkipFlagTime: post('/user_label_config/update_user_ext_skip_flag_time'),
})
