import type { Id } from '../types'

/** Somebody who explains the coal market. The marks are those of the signed-in user: set, or empty. */
export interface Analyst {
  id: Id
  analyst_name: string
  analyst_head?: string
  analyst_synopsis?: string
  article_num?: number | string
  /** Followers. */
  collect_num?: number | string
  /** Set for who follows the analyst. */
  give_id?: Id | ''
  /** There are articles that the user has not read. */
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
  /** Set for who has collected the article. */
  give_id?: Id | ''
  /** Set for who likes it. */
  give_thumbs_id?: Id | ''
}
