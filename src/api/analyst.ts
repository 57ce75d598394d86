/*
 * Binds the requests about analysts and their articles to the shared client. Lists come in pages
 * or, for getAnalystList, as one array, and single records are fetched by id.
 */
import { client } from './client'
import type { Analyst, AnalystArticle } from './records/analysts'
import { defineService, get, loadingBar, page, post } from './service'
import type { Id } from './types'

/**
 * Analysts and articles have separate collect and cancel operations, but all take a bare id, so
 * the compiler won't notice an id of the wrong kind. getCancelGiveAnalystArticle is the
 * counterpart of the thumbs operation, not of collecting.
 */
export const analystApi = defineService(client, {
  getAnalystList: get<void, Analyst[]>('/analyst/get_analyst_list'),
  getAnalystArticlePage: page<AnalystArticle>('/analyst_article/get_analyst_article_page', loadingBar),
  getCollectAnalystArticle: get<{ id: Id }>('/analyst_article/get_collect_analyst_article'),
  getCancelAnalystArticle: get<{ id: Id }>('/analyst_article/get_cancel_analyst_article'),
  addShareNum: get<{ id: Id }>('/analyst_article/add_share_num'),
  getCollectAnalyst: get<{ id: Id }>('/analyst/get_collect_analyst'),
  getCancelAnalyst: get<{ id: Id }>('/analyst/get_cancel_analyst'),
  getAnalystPage: page<Analyst>('/analyst/get_analyst_page', loadingBar),
  getAnalystById: get<{ id: Id }, Analyst>('/analyst/get_analyst_by_id'),
  getAnalystArticleById: get<{ id: Id }, AnalystArticle>('/analyst_article/get_analyst_article_by_id'),
  getThumbsAnalystArticle: get<{ id: Id }>('/analyst_article/get_thumbs_analyst_article'),
  getCancelGiveAnalystArticle: get<{ id: Id }>('/analyst_article/get_cancel_give_analyst_article'),

  // Operations that no page uses yet. The sample back end may lack them.
  addCommentsPost: post('/analyst_article/add_comments_post'),
  addReply: post('/analyst_article/add_reply'),
})
