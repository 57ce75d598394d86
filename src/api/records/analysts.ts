import type { Id } from '../types'

/** An expert who explains the coal market. */
export interface Analyst {
  id: Id
  analyst_name: string
  analyst_head?: string
  analyst_synopsis?: string
  article_num?: number | string
  /** Followers. */
  collect_num?: number | string
  /** Set if the signed-in user follows the analyst, otherwise empty. */
  give_id?: Id | ''
  /** Marks an analyst who has published something new. */
  unRead?: boolean | number
}

export interface AnalystArticle {
  id: Id
  analyst_id: Id
  analyst_name: string
  analyst_head?: string
  article_name?: string
  overview?: string
  article_cover?: string
  rich_text?: string
  original?: boolean | number
  article_source?: string
  release_time: string
  view_num?: number | string
  collect_num?: number | string
  /** Likes. */
  give_num?: number | string
  share_num?: number | string
  /** Set if the article is among the signed-in user's favourites, otherwise empty. */
  give_id?: Id | ''
  /** Set if the signed-in user likes the article, otherwise empty. */
  give_thumbs_id?: Id | ''
}
