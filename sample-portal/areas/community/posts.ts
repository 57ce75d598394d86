import type { CollectedPost, Post, PostForm } from '@/api/records/community'
import { moment } from '../../clock'
import { control } from '../../control'
import { answer, get, pageOf, post, refuse, visitor } from '../../portal'
import { Random } from '../../random'
import { collection } from '../../records'
import { rankOf } from '../accounts/certifications'
import { companies, findCompanyProblem } from '../accounts/companies'
import type { Company } from '../accounts/companies'
import { users } from '../accounts/users'
import type { User } from '../accounts/users'
import { follows } from './follows'
import { labels, photographPost, writePost } from './post-texts'

interface SamplePost {
  id: number
  user_id: number
  company_id: number
  title: string
  content: string
  article_type: string
  /** Paths in the object store. */
  pictures: string[]
  video: string
  contacts_name: string
  contacts_phone: string
  /** How many people have saved the post, besides the users with a record in `collects`. */
  collected: number
  comments_num: number
  views: number
  top_up: boolean
  ai_audit: '通过' | '不通过' | ''
  reason: string
  create_time: string
}

const hour = 60

/** The posts of the last seven months, one about every nine hours. */
export const posts = collection<SamplePost>('posts', () => {
  const writers = [1002, 1004, ...Array.from({ length: 30 }, (_, i) => 1011 + i)]
  const written = Array.from({ length: 560 }, (_, i): SamplePost => {
    const id = 61560 - i
    const random = new Random(`post ${id}`)
    const author = users.get(random.pick(writers))!
    const label = random.pick(labels)
    const video = random.chance(0.14) ? `video/${random.pick(['yard', 'fire', 'road'])}-${id}.mp4` : ''
    const views = random.chance(0.08) ? random.whole(10_000, 48_000) : random.whole(60, 6000)
    const text = writePost(label, random)
    return {
      id,
      user_id: author.id,
      company_id: author.company_id!,
      ...text,
      article_type: label,
      pictures: video ? [] : photographPost(label, text.title, id, random),
      video,
      contacts_name: author.name,
      contacts_phone: random.chance(0.95) ? author.phone : '',
      collected: Math.round(views * random.number(0, views > 30_000 ? 0.4 : 0.06)),
      comments_num: random.whole(0, 40),
      views,
      top_up: i === 5 || i === 18,
      ai_audit: '通过',
      reason: '',
      create_time: moment(-(i * 9 + random.whole(1, 8)) * hour - random.whole(0, 50)),
    }
  })
  return [...written.reverse(), ...ownPosts()]
})

/** The posts of user 1003: two are public, one was rejected. */
function ownPosts(): SamplePost[] {
  const author = users.get(1003)!
  const own = (id: number, article_type: string, title: string, content: string, daysAgo: number, more: Partial<SamplePost> = {}): SamplePost => ({
    id,
    user_id: author.id,
    company_id: 2003,
    title,
    content,
    article_type,
    pictures: [1, 2, 3].map(place => `coal/lump-60-${id}${place}.jpg`),
    video: '',
    contacts_name: author.name,
    contacts_phone: author.phone,
    collected: 23,
    comments_num: 4,
    views: 1180,
    top_up: false,
    ai_audit: '通过',
    reason: '',
    create_time: moment(-daysAgo * 24 * hour),
    ...more,
  })
  return [
    own(61601, '求煤', '长期求购四九块，保定到厂', '供热站用煤，热值5800以上，硫0.5以内，每月3000吨，过磅当天付款。', 26),
    own(61602, '供煤', '东胜二五籽现货2000吨', '自有煤场，热值5600大卡，库存2000吨，随时看货装车。', 9, { pictures: [1, 2, 3].map(place => `coal/seed-61602${place}.jpg`) }),
    own(61603, '供煤', '低价处理块煤，加微信详谈', '库存不多，价格全网最低，先加微信转定金。', 2, { ai_audit: '不通过', reason: '含有站外联系方式和诱导转账的内容', collected: 0, comments_num: 0, views: 0 }),
  ]
}

// ---- What readers see

const collects = collection<{ id: string; user_id: number; post_id: number; create_time: string }>('post collects', () =>
  users.where(({ id }) => id === 1003 || id > 1010).flatMap(({ id: user_id }) => {
    const random = new Random(`collector ${user_id}`)
    return Array.from({ length: 6 }, () => 61001 + random.whole(0, 500))
      .map((post_id, i) => ({ id: `${user_id} ${post_id}`, user_id, post_id, create_time: moment(-(i + 1) * 50 * hour) }))
  }))

const collectsOf = (id: number) => collects.where(one => one.post_id === id).length

interface Reader { user?: User; request: Request }

function showPost(row: SamplePost, { user, request }: Reader, counts = countCollects()): Post {
  const { pictures, video, collected, company_id, top_up, ...written } = row
  const author = users.get(row.user_id)!
  const store = `${new URL(request.url).origin}/sample/media/`
  const company = companies.get(company_id)
  const isFollowed = follows.get(`${user?.id} ${author.id}`) !== undefined
  return {
    ...written,
    ...rankOf(company),
    im_buyer_company_id: company_id,
    company_name: company?.company_name,
    self_support: company?.self_support,
    user_name: author.name,
    user_portrait: author.head_pic,
    imageLikeComments: pictures.map(path => ({ url: store + path })),
    video_url: video && store + video,
    video_cover: video && `${store}${video}?x-oss-process=video/snapshot,t_1000,f_jpg,ar_auto`,
    praise_num: collected + (counts.get(row.id) ?? 0),
    giveALike: user && collects.get(`${user.id} ${row.id}`) ? { user_id: user.id } : null,
    pay_attention_to_state: !user || user.id === author.id ? '' : isFollowed ? '已关注' : '关注',
    top_up: top_up ? 1 : '',
    states: row.ai_audit ? '' : '审核中',
    type: row.ai_audit === '不通过' ? '不通过' : '',
  }
}

function countCollects(): Map<number, number> {
  const counts = new Map<number, number>()
  for (const { post_id } of collects.all())
    counts.set(post_id, (counts.get(post_id) ?? 0) + 1)
  return counts
}

/** Posts are public once they are approved; authors can always read their own. */
const isPublic = (row: SamplePost) => row.ai_audit === '通过'
const mayRead = (user: User | undefined, row: SamplePost | undefined): row is SamplePost =>
  row !== undefined && (isPublic(row) || row.user_id === user?.id)

const filters = {
  deleted: () => true,
  im_buyer_company_id: (row: SamplePost, id: unknown) => String(row.company_id) === String(id),
  ai_audit: (row: SamplePost, state: unknown) => state === '通过' && row.ai_audit !== '不通过',
}

function listPosts(rows: SamplePost[], call: Reader & { body: any }) {
  const counts = countCollects()
  return pageOf(rows, call.body, { filters, show: row => showPost(row, call, counts) })
}

post('/post/get_a_list_of_recommendations', call => listPosts(posts.where(isPublic), call))

/** The public posts of everybody whom the user follows. */
post('/post/get_post_list', call =>
  listPosts(posts.where(row => isPublic(row) && follows.get(`${call.user.id} ${row.user_id}`) !== undefined), call))

post('/post/all_posts', visitor(call => listPosts(posts.where(row => mayRead(call.user, row)), call)))

post('/post/all_posts_collect', (call) => {
  const rows = collects.where(one => one.user_id === call.user.id && mayRead(call.user, posts.get(one.post_id)))
  return pageOf(rows, call.body, {
    filters: { im_buyer_company_id: () => true, user_id: () => true, ai_audit: (one, state) => posts.get(one.post_id)!.ai_audit === state },
    show: (one): CollectedPost => ({ ...one, post: showPost(posts.get(one.post_id)!, call) }),
  })
})

get('/post/get_un_passed_post_list', call =>
  answer(posts.where(row => row.user_id === call.user.id && row.ai_audit === '不通过').toReversed().map(row => showPost(row, call))))

get('/post/post_details', visitor((call) => {
  const row = posts.get(call.query.id)
  return mayRead(call.user, row) ? answer(showPost(row, call)) : refuse('内容不存在或已删除')
}))

post('/post/get_views', visitor(({ body }) => {
  const row = posts.get(body.type_id)
  if (row)
    row.views++
  return answer()
}))

post('/give_a_like/add_give_a_like_post', ({ user, body }) => {
  const row = posts.get(body.type_id)
  if (!mayRead(user, row))
    return refuse('内容不存在或已删除')
  const id = `${user.id} ${row.id}`
  if (!collects.get(id))
    collects.add({ id, user_id: user.id, post_id: row.id, create_time: moment() })
  return answer(null, '收藏成功')
})

post('/give_a_like/cancel_give_a_like_post', ({ user, body }) => {
  collects.remove(`${user.id} ${body.type_id}`)
  return answer(null, '已取消收藏')
})

/** How many public posts an author has, and how often they were saved. */
export function countWorks(author: unknown) {
  const works = posts.where(row => isPublic(row) && String(row.user_id) === String(author))
  return { article_number: works.length, total_thumb_up: works.reduce((sum, row) => sum + row.collected + collectsOf(row.id), 0) }
}

// ---- Writing

const freeMonthly = 3
const mayPublish = (company: Company) => rankOf(company).vip_company === '已认证'
  || posts.where(row => row.company_id === company.id && row.create_time > moment(-30 * 24 * hour)).length < freeMonthly

/** Certified companies may publish any number of posts, others three a month. */
get('/post/select_post_rights', ({ company }) => answer(company && mayPublish(company) ? 1 : 0))

/** The path of a file in the object store; an empty text for other addresses. */
const pathIn = (address: unknown) => /\/sample\/media\/([^?]+)/.exec(String(address ?? ''))?.[1] ?? ''

post('/post/add_post', ({ user, company, body }) => {
  const { id, title, content, article_type, contacts_name, contacts_phone, imageLikeComments = [], video_url } = body as PostForm
  if (user.restrictd)
    return refuse('黑名单用户不允许发布内容，抱歉')
  if (!company)
    return refuse('请先注册企业（煤厂）')
  const switched = findCompanyProblem(body.im_buyer_company_id, company.id)
  if (switched)
    return refuse(switched)
  const pictures = imageLikeComments.map(({ url }) => pathIn(url)).filter(Boolean).slice(0, 9)
  const video = pathIn(video_url)
  if (!title?.trim() || !content?.trim() || !article_type || (!pictures.length && !video))
    return refuse('请把内容填写完整')
  const written = { title, content, article_type, contacts_name, contacts_phone, pictures, video, ai_audit: '' as const, reason: '', create_time: moment() }
  const earlier = id ? posts.get(id) : undefined
  if (earlier && (earlier.user_id !== user.id || earlier.ai_audit !== '不通过'))
    return refuse('该内容正在审核或已经发布，不能修改')
  if (earlier)
    return answer({ id: posts.change(earlier.id, written)!.id }, '发布成功，请等待审核')
  if (!mayPublish(company))
    return refuse('本月发布次数已用完，成为认证企业后不限次数')
  const added = posts.add({ ...written, user_id: user.id, company_id: company.id, collected: 0, comments_num: 0, views: 0, top_up: false })
  return answer({ id: added.id }, '发布成功，请等待审核')
})

get('/post/delete_post', ({ user, query }) => {
  if (posts.get(query.id)?.user_id !== user.id)
    return refuse('内容不存在或已删除')
  posts.remove(query.id)
  return answer(null, '删除成功')
})

control('社区内容', {
  rows: () => posts.all().slice(-40),
  title: row => `${users.get(row.user_id)!.name}：${row.title}`,
  state: row => row.ai_audit ? `${row.ai_audit}${row.reason && `，${row.reason}`}` : '审核中',
  actions: {
    通过: { when: row => row.ai_audit !== '通过', run: row => posts.change(row.id, { ai_audit: '通过', reason: '' }) },
    不通过: { when: row => row.ai_audit !== '不通过', question: '不通过的原因', run: (row, reason) => posts.change(row.id, { ai_audit: '不通过', reason }) },
    置顶: { when: row => row.ai_audit === '通过' && !row.top_up, run: row => posts.change(row.id, { top_up: true }) },
    取消置顶: { when: row => row.top_up, run: row => posts.change(row.id, { top_up: false }) },
  },
})

// ---- Complaints

const complaints = collection<{ id: number; post_id: number; user_id: number; feedback_content: string; create_time: string }>('post complaints')

post('/post_feed_back/add_post_feed_back', ({ user, body }) => {
  const row = posts.get(body.post_id)
  const feedback_content = String(body.feedback_content ?? '').trim()
  if (!row)
    return refuse('内容不存在或已删除')
  if (!feedback_content)
    return refuse('请输入反馈内容')
  complaints.add({ post_id: row.id, user_id: user.id, feedback_content, create_time: moment() })
  return answer(null, '反馈成功，我们会尽快核实处理')
})

control('社区投诉', {
  rows: () => complaints.all(),
  title: one => `${posts.get(one.post_id)?.title ?? '已删除'}：${one.feedback_content}`,
})
