import type { CciCalendar, ConsultDayGroup, ConsultInfo } from '@/api/records/news'
import { day, moment } from '../../clock'
import { answer, get, pageOf, post, refuse, visitor } from '../../portal'
import { Random } from '../../random'
import { collection, now } from '../../records'
import { dayNumber, marketDay } from '../coal/market'
import { indicesOn } from '../freight/ports'
import { writeArticle } from './articles'

type Item = Required<Omit<ConsultInfo, 'id'>> & { id: number; rich_text: string }

/** What is written, how often, and about what. */
const papers: Record<string, { every: number; since: number; titles: readonly string[] }> = {
  最新资讯: {
    every: 0.25,
    since: 24,
    titles: ['鄂尔多斯部分煤矿上调块煤价格10元/吨', '榆林地区煤矿排队车辆增至百辆以上', '秦皇岛港库存连续三日回落', '大秦线单日运量恢复至120万吨', '北方港口大风封航，装船暂缓', '内蒙古露天煤矿生产恢复正常', '神木矿区籽煤成交活跃', '终端电厂日耗环比回升', '进口煤到港量环比减少', '陕西新增产能核增获批'],
  },
  煤炭政策: { every: 6, since: 240, titles: ['关于做好迎峰度冬煤炭稳产保供的通知', '煤矿安全生产条件审查办法解读', '电煤中长期合同签订履约工作方案', '民用散煤清洁化替代补贴标准公布', '矿区运输车辆排放管理新规施行'] },
  市场行情: { every: 1, since: 90, titles: ['陕蒙块煤：需求转暖，大块中块走货加快', '港口动力煤：报价坚挺，成交有限', '焦煤：钢厂补库，竞拍小幅溢价', '籽煤：烤房需求释放，价格稳中偏强'] },
  港口日报: { every: 1, since: 60, titles: ['环渤海港口日报：库存与调度一览', '江内港口日报：到船与疏港'] },
  行业日报: { every: 1, since: 60, titles: ['煤炭行业数据日报'] },
  行业周报: { every: 7, since: 210, titles: ['煤炭行业数据周报'] },
  行业月报: { every: 30, since: 540, titles: ['煤炭行业数据月报'] },
}

export const news = collection<Item>('news', () => Object.entries(papers).flatMap(([labels, { every, since, titles }], kind) =>
  Array.from({ length: Math.floor(since / every) }, (_, i) => {
    const id = (kind + 1) * 10_000 + i
    const random = new Random(`news ${id}`)
    const daysAgo = Math.floor(i * every)
    const title = titles[i % titles.length]!
    const planned = `${day(-daysAgo)} ${String(every < 1 ? 15 - (i % 4) * 3 : random.whole(8, 17)).padStart(2, '0')}:${String(random.whole(10, 59))}:00`
    const latest = moment(-10 * (i + 1))
    const time = planned < latest ? planned : latest // today's are there from the morning on, and none is from later than now
    const isDated = /日报|周报|月报/.test(labels)
    return {
      id,
      title: isDated ? `${title}（${day(-daysAgo).slice(5).replace('-', '月')}日）` : title,
      cover_picture: `${random.pick(['mine', 'yard', 'lorry', 'loader', 'weighbridge'])}/news-${id}.jpg`,
      push_time: time,
      create_time: time,
      read_num: random.whole(40, 5200),
      false_reading_num: random.whole(0, 5200),
      show_top: labels === '煤炭政策' && i === 0,
      labels,
      rich_text: writeArticle('煤炭', random).rich_text,
    }
  })))

const newestFirst = () => news.all().filter(({ push_time }) => push_time <= `${day()} 23:59:59`).toSorted((a, b) => b.push_time.localeCompare(a.push_time))
const show = ({ rich_text: _, ...item }: Item): ConsultInfo => item

post('/consult_info/get_consult_info_home', visitor(({ body }) => pageOf(newestFirst(), body, { show })))

/** One row for each day. */
post('/consult_info/get_consult_info_group_by_day', visitor(({ body }) => {
  const found = pageOf(newestFirst(), { ...body, page: 1, size: 9999 }, { show }).results as ConsultInfo[]
  const days = [...new Set(found.map(item => item.push_time!.slice(0, 10)))]
  return pageOf(days.map((date): ConsultDayGroup => ({ date, items: found.filter(item => item.push_time!.startsWith(date)) })), { page: body.page, size: body.size })
}))

get('/consult_info/get_consult_info', visitor(({ query }) => {
  const item = news.get(query.id)
  return item ? answer(item) : refuse('资讯不存在或已删除')
}))

// ---- The CCI index day by day, for two years

const plain = (date: Date) => `${date.getFullYear()}-${date.getMonth() + 1}-${date.getDate()}`

get('/quoted_price_trend/get_quote_port_page_cc_two_year_time', visitor(() => {
  const calendar: CciCalendar = {}
  const today = now()
  for (let back = 0; back < 24; back++) {
    const first = new Date(today.getFullYear(), today.getMonth() - back, 1)
    const length = new Date(first.getFullYear(), first.getMonth() + 1, 0).getDate()
    const lead = (first.getDay() + 6) % 7
    const cells = Array.from({ length: Math.ceil((lead + length) / 7) * 7 }, (_, place) => {
      const date = new Date(first.getFullYear(), first.getMonth(), place - lead + 1)
      if (date.getMonth() !== first.getMonth())
        return {}
      const number = dayNumber(date)
      const flag = number <= marketDay() && ![0, 6].includes(date.getDay())
      return {
        day: plain(date),
        flag,
        cciList: flag
          ? indicesOn(number).CCI!.map(({ current_price, dod_change_value }, i) => ({ current_price: current_price ?? 0, adjustment_range: dod_change_value ?? 0, coal_type: `CCI ${[5500, 5000, 4500][i]}` }))
          : [],
      }
    })
    calendar[`${first.getFullYear()}-${first.getMonth() + 1}`] = Array.from({ length: cells.length / 7 }, (_, week) => cells.slice(week * 7, week * 7 + 7))
  }
  return answer(calendar)
}))
