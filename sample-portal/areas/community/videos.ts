import type { CoalVideo, NewVideoComment, VideoComment } from '@/api/records/videos'
import { day, moment } from '../../clock'
import { answer, get, pageOf, post, refuse, visitor } from '../../portal'
import type { VisitorCall } from '../../portal'
import { Random } from '../../random'
import { collection, now } from '../../records'
import { goods } from '../coal/goods'
import { dayNumber, lastChange } from '../coal/market'
import { products } from '../coal/products'
import { users } from '../accounts/users'

type Video = Omit<CoalVideo, 'giveALike' | 'cover_path' | 'comments_num'> & { id: number; label: string; sort_field: number; views: number }

/** What the videos of each label show. Their titles may name the mine, the coal, the day and a price change. */
const subjects: Record<string, { seen: string[]; titles: ((mine: string, coal: string, i: number, change: string) => string)[] }> = {
  煤矿实拍: {
    seen: ['mine', 'yard', 'mine', 'loader'],
    titles: [mine => `${mine}今天的煤，块形怎么样？`, (mine, coal) => `${mine}井口刚出的${coal}，够不够硬`, mine => `雪后的${mine}，照样正常生产`, mine => `带你看看${mine}一天的产量`, mine => `清晨六点的${mine}`],
  },
  装车现场: {
    seen: ['loader', 'truck', 'weighbridge', 'yard'],
    titles: [(mine, coal, i) => `${30 + i % 5}吨${coal}装车全过程，${mine}`, mine => `${mine}：随到随装，不排队`, mine => `${mine}的铲车师傅，一铲就是三吨`, (mine, coal) => `盖篷布之前，先看看${mine}的${coal}`],
  },
  试烧: {
    seen: ['fire', 'stove-lump-80', 'stove-seed'],
    titles: [(mine, coal) => `${mine}${coal}试烧：火苗能有多高`, (mine, coal) => `${mine}的${coal}，一炉能烧几个小时`, (mine, coal) => `${coal}烧给你看，${mine}今天的货`, (mine, coal) => `${mine}${coal}烧完，灰到底多不多`],
  },
  行情解读: {
    seen: ['road', 'train', 'road-yard', 'mine'],
    titles: [(_, coal, i) => `${dateText(i)}${coal}行情，三分钟看懂`, (mine, coal, i, change) => `${dateText(i)}${mine}${coal}为什么${change}块`, (_, coal, i) => `${dateText(i)}拉煤车多起来了，${coal}怎么走`],
  },
  安全生产: { seen: ['road', 'road-weighbridge', 'loader', 'road'], titles: [] },
}
const dateText = (i: number) => day(-i * 2 - 4).slice(5).replace(/0?(\d+)-0?(\d+)/, '$1月$2日')

const advice = `
  雪天拉煤，老司机的五个习惯 / 过磅前别忘了这三件事 / 长下坡刹车过热怎么办 / 篷布怎么盖才不漏风 / 煤场里倒车，先看哪三个方向 / 跟车距离，重车要多留一倍
  铲车作业半径，人不要进 / 夜里装车，反光背心穿好 / 轮胎气压多少才合适 / 煤堆自燃，先断风再降温 / 冬天柴油结蜡怎么办 / 疲劳驾驶，二十分钟能救命
  下矿前的六项检查 / 超载十吨，刹车多滑四十米 / 雾天过煤矿专线，灯怎么开 / 装卸平台的安全线在哪里 / 灭火器会用，也要会查 / 隧道里车坏了怎么办
  煤尘浓度高，口罩选哪种 / 车厢冻煤怎么清 / 防滑链三分钟装好 / 地磅上怎么停，数才准 / 高速爆胎，方向别乱打 / 司机体检，这两项别漏 / 转弯盲区有多大，看了就懂 / 卸车时后挡板怎么开
`.trim().split(/\s*[/\n]\s*/)

export const videos = collection<Video>('coal videos', () => {
  const offered = goods.where(one => one.goods_state && one.product_type === '块煤' && one.produce_status === '正常生产')
  const filmed = [...new Map(offered.map(one => [one.producer_id, one])).values()]
  return Object.entries(subjects).flatMap(([label, { seen, titles }], kind) => Array.from({ length: 26 }, (_, i) => {
    const id = 8000 + kind * 100 + i
    const random = new Random(`video ${id}`)
    const coal = filmed[(kind * 26 + i) % filmed.length]!
    const linked = titles.length && random.chance(0.4) ? coal : undefined
    const views = random.whole(200, 30_000)
    const { gains } = lastChange(products.get(coal.product_id)!.quoted, dayNumber(now()) - i * 2 - 4)
    return {
      id,
      title: titles.length ? titles[i % titles.length]!(coal.producer_name!, coal.block_type, i, `${gains > 0 ? '涨' : '降'}了${Math.abs(gains)}`) : advice[i]!,
      video_path: `video/${seen[i % seen.length]}-${id}.mp4`,
      praise_num: Math.round(views * random.number(0.01, 0.05)),
      views,
      label,
      search_hot_word: label,
      sort_field: random.whole(1, 100),
      create_time: `${day(-1 - i * 2 - kind)} ${String(random.whole(8, 20)).padStart(2, '0')}:00:00`,
      relevance: Boolean(linked),
      goods_id: linked?.id,
      goods_show_name: linked?.goods_show_name,
      get goods_price() { return linked?.goods_price },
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

/** Adds the number of pages, from which the app knows where the feed ends. */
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
