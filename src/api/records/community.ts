import type { Id } from '../types'

/** What a member of the community has written. */
export interface Post {
  id: Id
  user_id: Id
  user_name: string
  /** A media path. */
  user_portrait?: string
  im_buyer_company_id?: Id
  company_name?: string
  /** "已认证" for a certified company. */
  vip_company?: string
  /** "认证企业" or "官方企业" for a certified company. */
  company_type?: string
  self_support?: string
  title?: string
  content: string
  /** The label: a name of the base dictionary "zm". */
  article_type?: string
  /** Whole addresses. */
  imageLikeComments?: PostPicture[]
  /** Whole addresses. A post has pictures or a video. */
  video_url?: string
  video_cover?: string
  contacts_name?: string
  contacts_phone?: string
  /** The number of users who have added it to their favourites, which the back end calls praise. */
  praise_num?: number
  comments_num?: number
  views?: number
  /** Set if it is among the signed-in user's favourites. */
  giveALike?: object | null
  /** Whether the signed-in user follows the author. */
  pay_attention_to_state?: '已关注' | '关注' | ''
  /** Pinned. */
  top_up?: boolean | number | string
  top?: boolean | number | string
  type?: string
  /** The result of the review. */
  ai_audit?: '通过' | '不通过' | ''
  states?: '审核中' | ''
  /** Why it was rejected. */
  reason?: string
  create_time: string
}

export interface PostPicture { url: string }

/** What is sent to publish a post. With the `id` of a rejected post, that post is published again. */
export interface PostForm {
  id?: Id
  user_id: Id
  user_name: string
  user_portrait: string
  title: string
  article_type?: string
  contacts_name: string
  contacts_phone: string
  content: string
  imageLikeComments: PostPicture[]
  video_url: string
  video_cover: string
  video_id: string
  contacts: string
  deleted?: 0
  im_buyer_company_id?: Id
}

/** A post among the user's favourites. */
export interface CollectedPost {
  id: Id
  post: Post
}

/** What a member's page counts, and whether the signed-in user follows the member. */
export interface MemberCounts {
  /** How many follow the member, and how many the member follows. */
  followers_num?: number
  focus_num?: number
  total_thumb_up?: number
  article_number?: number
  pay_attention_to_state?: string
}

/** Who follows whom: `user_id` is the follower. */
export interface UserAttention {
  id: Id
  user_id: Id
  user_name: string
  user_company_id?: Id
  user_company_name?: string
  attention_user_id: Id
  attention_company_id?: Id
  attention_user_name: string
  attention_company_name?: string
  /** The portrait of the other person, not of the signed-in user. */
  user_portrait?: string
  /** "已认证" for a certified company. */
  vip_company?: string
  company_type?: string
  /** Whether the signed-in user follows the follower. */
  interest?: boolean
}

export type FollowTarget = Pick<UserAttention, 'attention_user_id' | 'attention_company_id'>

/** A post, and the user who adds it to their favourites or removes it from them. */
export interface PostLike {
  /** The post. */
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
