import type { Id } from '../types'

/** Somebody followed. */
export interface UserAttention {
  attention_user_id: Id
  attention_company_id?: Id
  attention_user_name: string
  attention_company_name?: string
  user_portrait?: string
  /** "已认证" for a certified company. */
  vip_company?: string
  company_type?: string
}

export type FollowTarget = Pick<UserAttention, 'attention_user_id' | 'attention_company_id'>

/** The post, and who likes it. */
export interface PostLike {
  type_id: Id
  user_id?: Id
  im_buyer_company_id?: Id
}

export interface PostComplaint {
  post_id: Id
  /** The author. */
  post_user_id: Id
  post_name: string
  feedback_content: string
  /** Who complains. */
  user_id?: Id
  user_name?: string
  phone?: string
}
