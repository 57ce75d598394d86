/*
 * Generates the news and answers the requests for it, and also builds a two-year calendar of the
 * CCI index. The table sections says how often each section has an item and how its text is
 * written; the collection news is filled from it, with ids, times and counters. The lists read the
 * collection through newestFirst and leave out the text, which only the request for a single item
 * returns. The calendar doesn't use the collection and takes its prices straight from indicesOn.
 */
import type { CciCalendar, ConsultDayGroup, ConsultInfo } from '@/api/records/news'
import { day, moment } from '../../clock'
import { answer, get, pageOf, post, refuse, visitor } from '../../portal'
import { Random } from '../../random'
import { collection, now } from '../../records'
import { dateOf, dayNumber, marketDay } from '../coal/market'
import { indicesOn } from '../freight/ports'
import type { Subject } from './articles'
import { fields, writeArticle, writePriceChange, writeTable } from './articles'

type Item = Required<Omit<ConsultInfo, 'id'>> & { id: number; rich_text: string }

type Text = [title: string, text: string]

/**
 * The section 最新资讯 goes through these by i % (length + 1). With nine notes, every tenth item finds
 * none and becomes a report on price changes instead.
 */
const notes: Text[] = [
  ['榆林地区煤矿排队车辆增至百辆以上', '雨雪过后集中拉运，榆林部分煤矿门口等候装车的货车超过百辆。建议司机错峰到矿，出发前先看车流实况。'],
  ['秦皇岛港两个煤炭泊位完成检修', '检修的两个泊位已恢复作业，装船能力回到正常水平。'],
  ['大秦线单日运量恢复至120万吨', '天窗检修结束，大秦线单日运量恢复至120万吨左右。'],
  ['北方港口大风封航，装船暂缓', '受大风影响，北方部分港口临时封航，已靠泊船舶暂缓装船，恢复时间以港口通知为准。'],
  ['内蒙古露天煤矿生产恢复正常', '此前因天气停产的多家露天煤矿已通过复工验收，生产和装车恢复正常。'],
  ['神木矿区籽煤成交活跃', '民用和养殖用户集中采购，神木矿区籽煤随产随销，多数煤矿当天装完。'],
  ['沿海电厂启动新一轮采购招标', '多家沿海电厂发布采购公告，要求中标煤源一个月内分批到港。'],
  ['进口煤通关提速，到港两天可提货', '口岸推行提前申报和预约查验，进口煤到港后两天内可以提货。'],
  ['陕西新增产能核增获批', '陕西一批煤矿产能核增获得批复，新增产能将在验收后逐步释放。'],
]

const notices: Text[] = [
  ['关于做好迎峰度冬煤炭稳产保供的通知', '各产煤地区要在确保安全的前提下稳定生产，优先保障发电和供热用煤，铁路和港口要做好运力衔接。'],
  ['煤矿安全生产条件审查办法解读', '办法明确了审查的范围、程序和时限。煤矿应在许可到期前三个月提出申请，审查结果向社会公开。'],
  ['电煤中长期合同签订履约工作方案', '供需双方应签订年度合同并分解到月，按月履约；履约情况纳入信用记录。'],
  ['民用散煤清洁化替代补贴标准公布', '购买清洁煤的居民凭购煤凭证和户口簿到所在村镇申领补贴，具体标准由各县公布。'],
  ['矿区运输车辆排放管理新规施行', '进入矿区的重型货车须达到规定的排放标准，并苫盖篷布、冲洗轮胎后上路。'],
]

const tell = ([title, text]: Text) => ({ title, rich_text: `<p>${text}</p>` })

/** A section with a report every `days` days: the prices of that day, and their change within `days` days. */
const report = (title: string, days: number, subjects: Subject[] = ['块煤', '籽煤', '原粉煤', '焦煤', 5500]) => ({
  every: days,
  since: days * 30,
  // A date ending in 03-05 becomes 03月05日 in the title.
  write: (market: number) => ({ title: `${title}（${dateOf(market).slice(5).replace('-', '月')}日）`, rich_text: writeTable(market, days, subjects) }),
})

/** The sections of the news: one item for every `every` days, going back `since` days. Prices in an item are those of its day. */
const sections: Record<string, { every: number; since: number; write: (market: number, i: number, random: Random) => { title: string; rich_text: string } }> = {
  最新资讯: { every: 0.25, since: 24, write: (market, i) => tell(notes[i % (notes.length + 1)] ?? writePriceChange(market)) },
  煤炭政策: { every: 6, since: 240, write: (_, i) => tell(notices[i % notices.length]!) },
  市场行情: {
    every: 1,
    since: 90,
    // The category is picked before writeArticle uses the same random source, so the order of
    // these calls affects the text.
    write(market, _, random) {
      const { article_name: title, rich_text } = writeArticle(random.pick(Object.keys(fields)), market, random)
      return { title, rich_text }
    },
  },
  港口日报: report('环渤海港口日报', 1, [5500, 5000, 4500]),
  行业日报: report('煤炭行业数据日报', 1),
  行业周报: report('煤炭行业数据周报', 7),
  行业月报: report('煤炭行业数据月报', 30),
}

/**
 * The number of items follows from the table: 24 / 0.25 = 96 for 最新资讯, 240 / 6 = 40 for 煤炭政策.
 */
export const news = collection<Item>('news', () => Object.entries(sections).flatMap(([labels, { every, since, write }], kind) =>
  Array.from({ length: Math.floor(since / every) }, (_, i) => {
    // The section's position gives the ten thousands, so a section must stay below 10,000 items.
    // Putting a new section before others changes their ids, and with them the random values and
    // cover pictures.
    const id = (kind + 1) * 10_000 + i
    const random = new Random(`news ${id}`)
    const daysAgo = Math.floor(i * every)
    // Sections with several items a day use the hours 15, 12, 9 and 6, so a smaller index is
    // always newer. Hours are padded and minutes start at 10, because the times are compared as
    // text.
    const planned = `${day(-daysAgo)} ${String(every < 1 ? 15 - (i % 4) * 3 : random.whole(8, 17)).padStart(2, '0')}:${String(random.whole(10, 59))}:00`
    // The limit moves further back with each item, so that items planned for later today don't all
    // end up with the same time.
    const latest = moment(-10 * (i + 1))
    const time = planned < latest ? planned : latest // never in the future
    return {
      id,
      ...write(dayNumber(now()) - daysAgo, i, random),
      cover_picture: `${random.pick(['mine', 'yard', 'truck', 'loader', 'weighbridge'])}/news-${id}.jpg`,
      push_time: time,
      create_time: time,
      read_num: random.whole(40, 5200),
      false_reading_num: random.whole(0, 5200),
      show_top: labels === '煤炭政策' && i === 0,
      labels,
    }
  })))

/**
 * Times are compared as text. Items dated after today stay out of the lists.
 */
const newestFirst = () => news.all().filter(({ push_time }) => push_time <= `${day()} 23:59:59`).toSorted((a, b) => b.push_time.localeCompare(a.push_time))
const show = ({ rich_text: _, ...item }: Item): ConsultInfo => item

post('/consult_info/get_consult_info_home', visitor(({ body }) => pageOf(newestFirst(), body, { show })))

/** One row for each day. */
post('/consult_info/get_consult_info_group_by_day', visitor(({ body }) => {
  // Fetches everything as one page first, because the pages of this request count days, not items.
  // The set keeps the order in which the days first appear, so the newest day comes first.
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
    // A negative month rolls over into the year before, so going back 24 months needs no special
    // case.
    const first = new Date(today.getFullYear(), today.getMonth() - back, 1)
    // Day 0 of the next month is the last day of this one.
    const length = new Date(first.getFullYear(), first.getMonth() + 1, 0).getDate()
    // The number of empty places before the 1st in a week that starts on Monday: 2 for a
    // Wednesday, 6 for a Sunday.
    const lead = (first.getDay() + 6) % 7
    // Filled up to whole weeks: 2 empty places and 31 days need 35 cells, so five rows.
    const cells = Array.from({ length: Math.ceil((lead + length) / 7) * 7 }, (_, place) => {
      const date = new Date(first.getFullYear(), first.getMonth(), place - lead + 1)
      // Places outside the month stay in the grid as empty objects, which keeps the weekdays in
      // their columns.
      if (date.getMonth() !== first.getMonth())
        return {}
      const number = dayNumber(date)
      // Weekends and days after the market day have no index, so their list of prices stays empty.
      const flag = number <= marketDay() && ![0, 6].includes(date.getDay())
      return {
        day: plain(date),
        flag,
        cciList: flag
          ? indicesOn(number).CCI!.map(({ current_price, dod_change_value }, i) => ({ current_price: current_price ?? 0, adjustment_range: dod_change_value ?? 0, coal_type: `CCI ${[5500, 5000, 4500][i]}` }))
          : [],
      }
    })
    // Keys have no leading zero in the month, like the days in the cells.
    calendar[`${first.getFullYear()}-${first.getMonth() + 1}`] = Array.from({ length: cells.length / 7 }, (_, week) => cells.slice(week * 7, week * 7 + 7))
  }
  return answer(calendar)
}))
