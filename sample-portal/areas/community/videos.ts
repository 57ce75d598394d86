import type { CoalVideo, NewVideoComment, VideoComment } from '@/api/records/videos'
import { day, moment } from '../../clock'
import { answer, get, pageOf, post, refuse, visitor } from '../../portal'
import type { VisitorCall } from '../../portal'
import { Random } from '../../random'
import { collection } from '../../records'
import { goods } from '../coal/goods'
import { users } from '../accounts/users'

type Video = Omit<CoalVideo, 'giveALike' | 'cover_path' | 'comments_num'> & { id: number; label: string; sort_field: number }

const subjects: Record<string, { film: string; titles: string[] }> = {
  煤矿实拍: { film: 'yard', titles: ['今天矿上的煤，块形怎么样？', '井口刚出的大块，够不够硬', '雪后的煤矿，照样正常生产', '带你看看洗煤厂一天的产量'] },
  装车现场: { film: 'yard', titles: ['33吨块煤装车全过程', '随到随装，不排队的煤场', '铲车师傅一铲就是三吨', '盖篷布之前先看看煤'] },
  试烧: { film: 'fire', titles: ['六零块试烧：火苗能有多高', '二五籽一炉能烧几个小时', '精煤和二精煤烧给你看', '烧完的灰到底多不多'] },
  行情解读: { film: 'road', titles: ['三分钟看懂本周块煤行情', '为什么今天又涨了10块', '拉煤车多起来了，说明什么'] },
  安全生产: { film: 'road', titles: ['雪天拉煤，老司机的五个习惯', '过磅前别忘了这三件事', '长下坡刹车过热怎么办'] },
}

export const videos = collection<Video>('coal videos', () => {
  const offered = goods.where(one => one.goods_state && one.product_type === '块煤').slice(0, 24)
  return Object.entries(subjects).flatMap(([label, { film, titles }], kind) => Array.from({ length: 26 }, (_, i) => {
    const id = 8000 + kind * 100 + i
    const random = new Random(`video ${id}`)
    const linked = random.chance(0.4) ? random.pick(offered) : undefined
    return {
      id,
      title: titles[i % titles.length]! + (i < titles.length ? '' : `（${Math.floor(i / titles.length) + 1}）`),
      video_path: `video/${film}-${id}.mp4`,
      praise_num: random.whole(3, 900),
      views: random.whole(200, 30_000),
      label,
      search_hot_word: label,
      sort_field: random.whole(1, 100),
      create_time: `${day(-i * 2 - kind)} ${String(random.whole(8, 20)).padStart(2, '0')}:00:00`,
      relevance: Boolean(linked),
      goods_id: linked?.id,
      goods_show_name: linked?.goods_show_name,
      goods_price: linked?.goods_price,
    }
  }))
})

const likes = collection<{ id: string; user_id: number; video_id: number; create_time: string }>('video likes', () =>
  [8000, 8101, 8203].map((video_id, i) => ({ id: `1003 ${video_id}`, user_id: 1003, video_id, create_time: moment(-600 * i) })))

interface Comment extends VideoComment { id: number; to_id: number }
const words = ['这煤看着不错', '多少钱一吨？', '块形真匀', '能发河北吗', '上次拉的就是这家，好烧', '师傅辛苦了']
const comments = collection<Comment>('video comments', () => videos.all().flatMap(({ id: to_id, create_time }) => {
  const random = new Random(`comments ${to_id}`)
  return random.some(users.where(user => user.id > 1010).slice(0, 20), random.whole(0, 5)).map((user, i) =>
    ({ id: to_id * 10 + i, to_id, user_name: user.name, user_portrait: user.head_pic, content: random.pick(words), create_time }))
}))

const show = ({ user }: VisitorCall) => (video: Video): CoalVideo => ({
  ...video,
  comments_num: comments.where(one => one.to_id === video.id).length,
  giveALike: Boolean(user && likes.get(`${user.id} ${video.id}`)),
})

/** With the number of pages, by which the feed knows its end. */
const withPages = <Found extends { count: number }>(found: Found, { size = 10 }: { size?: number }) =>
  ({ ...found, total_page: Math.ceil(found.count / size) })

post('/find_goods/get_find_goods_list', visitor(call => withPages(pageOf(videos.all(), call.body, { show: show(call) }), call.body)))

post('/give_a_like/get_get_a_like_list', (call) => {
  const liked = likes.where(one => one.user_id === call.user.id).map(like => ({ ...like, label: videos.get(like.video_id)!.label }))
  return withPages(pageOf(liked, call.body, { show: ({ video_id }) => ({ findGoods: show(call)(videos.get(video_id)!) }) }), call.body)
})

get('/find_goods/get_find_goods_by_id', visitor((call) => {
  const video = videos.get(call.query.id)
  return video ? answer(show(call)(video)) : refuse('视频不存在或已下架')
}))

post('/find_goods/add_find_goods_views', visitor(({ body }) => {
  const video = videos.get(body.id)
  if (video)
    video.views++
  return answer()
}))

function likeOrNot(path: string, wanted: boolean) {
  post(path, ({ user, body }) => {
    const video = videos.get(body.type_id)
    if (!video)
      return refuse('视频不存在或已下架')
    const id = `${user.id} ${video.id}`
    if (Boolean(likes.get(id)) !== wanted) {
      video.praise_num += wanted ? 1 : -1
      if (wanted)
        likes.add({ id, user_id: user.id, video_id: video.id, create_time: moment() })
      else
        likes.remove(id)
    }
    return answer(null, wanted ? '点赞成功' : '已取消点赞')
  })
}
likeOrNot('/give_a_like/add_give_a_like', true)
likeOrNot('/give_a_like/cancel_give_a_like', false)

post('/comments/comment_details', visitor(({ body }) =>
  answer(comments.where(one => String(one.to_id) === String(body.to_id)).toSorted((a, b) => b.create_time.localeCompare(a.create_time)))))

post('/comments/add_comments', ({ user, body }) => {
  const { content = '', to_id } = body as NewVideoComment
  if (!content.trim())
    return refuse('不能发送空白消息')
  if (!videos.get(to_id))
    return refuse('视频不存在或已下架')
  comments.add({ to_id: Number(to_id), user_name: user.name, user_portrait: user.head_pic, content: content.trim().slice(0, 200), create_time: moment() })
  return answer(null, '评论成功')
})
