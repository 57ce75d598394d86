import type { Id } from '../types'

export interface CoalVideo {
  id: Id
  title: string
  /** In the object store. */
  video_path: string
  /** A whole address. */
  cover_path?: string
  praise_num: number
  comments_num: number
  views?: number
  /** The signed-in user likes it. */
  giveALike?: boolean
  label?: string
  search_hot_word?: string
  create_time: string
  /** True if the video belongs to an item of the mall, which the player then offers. */
  relevance?: boolean
  goods_id?: Id
  goods_show_name?: string
  goods_price?: number
}

export interface VideoLike { type: 0; status: 0 | 1; user_id?: Id; type_id: Id }

export interface VideoComment {
  id: Id
  user_name: string
  user_portrait?: string
  content: string
  create_time: string
}

export interface NewVideoComment { user_id?: Id; user_name?: string; user_portrait?: string; content: string; to_id: Id }
