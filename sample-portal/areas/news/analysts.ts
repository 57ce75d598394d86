import type { Analyst, AnalystArticle } from '@/api/records/analysts'
import { day } from '../../clock'
import { pictures } from '../../drawings'
import { banner } from '../../drawings/banners'
import { personName } from '../../names'
import { answer, get, pageOf, post, refuse, visitor } from '../../portal'
import type { VisitorCall } from '../../portal'
import { Random } from '../../random'
import { collection, now } from '../../records'
import { users } from '../accounts/users'
import { dayNumber } from '../coal/market'
import { fields, writeArticle } from './articles'

type SampleAnalyst = Omit<Analyst, 'give_id' | 'unRead' | 'article_num' | 'collect_num'> & { id: number }

export const analysts = collection<SampleAnalyst>('analysts', () => Object.keys(fields).map((field, i) => {
  const id = 701 + i
  const name = personName(new Random(`market analyst ${id}`))
  return {
    id,
    analyst_name: name,
    analyst_head: `face/${encodeURIComponent(name)}.png`,
    analyst_synopsis: `从业${new Random(`analyst ${id}`).whole(8, 22)}年，专注${field}。每周更新行情解读，只讲有数据支撑的判断。`,
  }
}))

pictures.set('article', (path, random) => banner({
  title: /article\/(.*)-\d/.exec(decodeURIComponent(path))?.[1] ?? '行情解读',
  line: '数据说话 · 每周更新',
  scene: random.pick(['chart', 'chart', 'mine', 'truck', 'map']),
  tone: random.pick(['night', 'steel', 'red', 'pine', 'gold']),
  shape: 'wide',
}, random))

type SampleArticle = Omit<AnalystArticle, 'give_id' | 'give_thumbs_id' | 'collect_num' | 'give_num' | 'analyst_name' | 'analyst_head'> & { id: number; share_num: number; view_num: number; create_time: string; collected: number; liked: number }

/** Each analyst has written once a week for three months. */
export const articles = collection<SampleArticle>('analyst articles', () => analysts.all().flatMap((analyst, i) =>
  Array.from({ length: 13 }, (_, week) => {
    const field = Object.keys(fields)[i]!
    const daysAgo = 1 + week * 7 + i % 5
    const id = 71000 + i * 100 + week
    const random = new Random(`article ${id}`)
    const written = `${day(-daysAgo)} ${String(random.whole(8, 17)).padStart(2, '0')}:30:00`
    return {
      id,
      analyst_id: analyst.id,
      ...writeArticle(field, dayNumber(now()) - daysAgo, random),
      article_cover: `article/${field} 行情解读-${id}.jpg`,
      original: random.chance(0.8) ? 1 : 0,
      article_source: 'Kalvora研究',
      release_time: written,
      create_time: written,
      view_num: random.whole(3000, 26_000),
      share_num: random.whole(0, 400),
      collected: random.whole(0, 900),
      liked: random.whole(5, 1800),
    }
  })))

/** What a user follows, collects and likes. */
type Kind = 'follow' | 'collect' | 'like'
interface Mark { id: string; user_id: number; kind: Kind; target: number }
const keyOf = (user: number, kind: Kind, target: number) => `${user} ${kind} ${target}`
const mark = (user_id: number, kind: Kind, target: number): Mark => ({ id: keyOf(user_id, kind, target), user_id, kind, target })

const marks = collection<Mark>('analyst marks', () => users.where(user => user.id === 1003 || user.id > 1010).flatMap(({ id }) => {
  const random = new Random(`reader ${id}`)
  return random.some(analysts.all(), 2).map(analyst => mark(id, 'follow', analyst.id))
}))

const markOf = (user: { id: number } | undefined, kind: Kind, target: number) => user && marks.get(keyOf(user.id, kind, target)) ? user.id : ''
const countOf = (kind: Kind, target: number) => marks.where(one => one.kind === kind && one.target === target).length

const lastRead = collection<{ id: string; day: string }>('analysts read')

function showAnalyst(analyst: SampleAnalyst, { user }: VisitorCall): Analyst {
  const own = articles.where(one => one.analyst_id === analyst.id)
  const newest = own[0]?.release_time ?? ''
  return {
    ...analyst,
    article_num: own.length,
    collect_num: 1200 - (analyst.id - 700) * 90 + countOf('follow', analyst.id),
    give_id: markOf(user, 'follow', analyst.id),
    unRead: Boolean(user) && newest >= day(-1) && (lastRead.get(`${user!.id} ${analyst.id}`)?.day ?? '') < newest,
  }
}

function showArticle({ collected, liked, ...article }: SampleArticle, { user }: VisitorCall): AnalystArticle {
  const { analyst_name, analyst_head } = analysts.get(article.analyst_id)!
  return {
    ...article,
    analyst_name,
    analyst_head,
    collect_num: collected + countOf('collect', article.id),
    give_num: liked + countOf('like', article.id),
    give_id: markOf(user, 'collect', article.id),
    give_thumbs_id: markOf(user, 'like', article.id),
  }
}

get('/analyst/get_analyst_list', visitor(call => answer(analysts.all().map(one => showAnalyst(one, call)))))

get('/analyst/get_analyst_by_id', visitor((call) => {
  const analyst = analysts.get(call.query.id)
  return analyst ? answer(showAnalyst(analyst, call)) : refuse('分析师不存在')
}))

/** With the filter `user_id` the app asks for what a user has marked. Whatever id it sends, that is always the signed-in user. */
const markedBy = (call: VisitorCall, kind: Kind) => ({ user_id: ({ id }: { id: number }) => Boolean(markOf(call.user, kind, id)) })

post('/analyst/get_analyst_page', call => pageOf(analysts.all(), call.body, { filters: markedBy(call, 'follow'), show: one => showAnalyst(one, call) }))

post('/analyst_article/get_analyst_article_page', visitor(call =>
  pageOf(articles.all().toSorted((a, b) => b.release_time.localeCompare(a.release_time)), call.body, { filters: markedBy(call, 'collect'), show: one => ({ ...showArticle(one, call), rich_text: undefined }) })))

get('/analyst_article/get_analyst_article_by_id', visitor((call) => {
  const article = articles.get(call.query.id)
  if (!article)
    return refuse('文章不存在或已删除')
  article.view_num++
  if (call.user) {
    const id = `${call.user.id} ${article.analyst_id}`
    lastRead.remove(id)
    lastRead.add({ id, day: `${day()} 23:59:59` })
  }
  return answer(showArticle(article, call))
}))

function toggle(path: string, kind: Kind, on: boolean, msg: string) {
  get(path, ({ query, user }) => {
    const target = (kind === 'follow' ? analysts : articles).get(query.id)
    if (!target)
      return refuse(kind === 'follow' ? '分析师不存在' : '文章不存在或已删除')
    marks.remove(keyOf(user.id, kind, target.id))
    if (on)
      marks.add(mark(user.id, kind, target.id))
    return answer(null, msg)
  })
}

toggle('/analyst/get_collect_analyst', 'follow', true, '关注成功')
toggle('/analyst/get_cancel_analyst', 'follow', false, '已取消关注')
toggle('/analyst_article/get_collect_analyst_article', 'collect', true, '收藏成功')
toggle('/analyst_article/get_cancel_analyst_article', 'collect', false, '已取消收藏')
toggle('/analyst_article/get_thumbs_analyst_article', 'like', true, '点赞成功')
toggle('/analyst_article/get_cancel_give_analyst_article', 'like', false, '已取消点赞')

get('/analyst_article/add_share_num', visitor(({ query }) => {
  const article = articles.get(query.id)
  if (!article)
    return refuse('文章不存在或已删除')
  article.share_num++
  return answer()
}))
