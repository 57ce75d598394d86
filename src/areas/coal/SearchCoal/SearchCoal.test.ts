/*
 * Checks the helpers behind the search for coal sources. They cover production stops, filters,
 * page addresses, pictures and videos, introductions, and the goods and facts of a source. The
 * functions are called directly with small records, without rendering a page.
 */
import { describe, expect, it, vi } from 'vitest'
import { factsOf, introductionOf } from './details/facts'
import { goodsFilter, groupByProducer } from './details/goods'
import { filterEntries, filterLabel } from './filters'
import { coalSourceUrl } from '@/utils/coal-source-url'
import { buildDetailMediaList, collectTryBurnVideos, textToRichHtml } from './media'
import { describeStop, isStopped } from './produce-status'

// Vitest moves this call above the imports, so the modules already see this base address when they
// load. The expected media addresses below depend on it.
vi.mock('@/settings', () => ({ ossBaseUrl: 'https://media.example/' }))

it('says why a source has stopped production, and since when if the stop is temporary', () => {
  const since = { produce_status_time: '2024-05-07' }
  // The date is written with dots here, while the introduction further down keeps its hyphens.
  expect(describeStop({ produce_status: '暂时停产', ...since })).toBe('停产：2024.05.07')
  expect(describeStop({ produce_status: '检修' })).toBe('检修：')
  // A permanent stop gives no text even though a date is known, yet `isStopped` is true for it.
  expect(describeStop({ produce_status: '长期停产', ...since })).toBe('')
  // Plain objects inherit a property named `constructor`, so a careless lookup by status would
  // take that word for a known stop.
  expect(['长期停产', '正常生产', '', null, 'constructor'].map(produce_status => isStopped({ produce_status }))).toEqual([true, false, false, false, false])
})

it('builds the filters for mines and yards by the fields of the back end', () => {
  // Options of one field share an `or_group` named after the field, so the two calorific ranges
  // are alternatives to each other. Yards are matched with "%".
  expect(filterEntries('煤厂', { calorificRange: ['4000-4500大卡', '4500-5000大卡'], miningArea: ['东胜'] })).toEqual([
    { field: 'calorific_range', value: '4000-4500大卡', operation: '%', or_group: 'calorific_range' },
    { field: 'calorific_range', value: '4500-5000大卡', operation: '%', or_group: 'calorific_range' },
    { field: 'mining_area', value: '东胜', operation: '%', or_group: 'mining_area' },
  ])
  // For a mine, the same mining area is compared with "=" instead.
  expect(filterEntries('煤矿', { miningArea: ['东胜'] })[0]).toMatchObject({ operation: '=' })
  // Without a choice the label is the title, with one it is the option itself, and with more it is
  // their number.
  expect([[], ['东胜'], ['东胜', '神木']].map(chosen => filterLabel('矿区', chosen))).toEqual(['矿区', '东胜', '2项筛选'])
})

it('opens the page of each kind', () => {
  // The address is decoded first, because the Chinese kind is percent-encoded in it.
  expect(decodeURIComponent(coalSourceUrl('园区', 7))).toBe('/subPackages/mine-package/SearchCoal/park-detail?coaltype=园区&id=7')
  expect(decodeURIComponent(coalSourceUrl('集运站', 7))).toContain('station-detail?coaltype=集运站&id=7&search=false')
  // An empty kind still leads to a page, the general one, with `coaltype` left empty.
  expect(coalSourceUrl('', 7)).toContain('details?coaltype=&id=7&search=false')
})

describe('pictures and videos', () => {
  it('begin with the video of the source', () => {
    // The video comes first, as a snapshot image, and loses its own query `?x=1`. The empty entry
    // between the commas is dropped, and an address that is already absolute stays as it is.
    expect(buildDetailMediaList({ picture_urls: 'a.jpg,,http://b.example/b.jpg', video_url: 'c.mp4?x=1' })).toEqual([
      'https://media.example/c.mp4?x-oss-process=video/snapshot,t_0,f_jpg',
      'https://media.example/a.jpg',
      'http://b.example/b.jpg',
    ])
    expect(buildDetailMediaList({ picture_urls: null })).toEqual([])
  })

  it('include the burning videos of each product once, and each video once', () => {
    // The second row of product 1 is skipped, so c is missing, and b isn't repeated for product 2.
    // Rows without a `product_id` don't count as the same product, so both e and f stay. A
    // `goods_state` of 1 counts like true, and false leaves out g.
    const videos = collectTryBurnVideos([
      { product_id: 1, goods_state: true, burn_video: 'a.mp4, b.mp4', burn_video_cover_url: 'a.jpg' },
      { product_id: 1, goods_state: true, burn_video: 'c.mp4' },
      { product_id: 2, goods_state: 1, burn_video: 'b.mp4,d.mp4' },
      { goods_state: true, burn_video: 'e.mp4' },
      { goods_state: true, burn_video: 'f.mp4' },
      { product_id: 3, goods_state: false, burn_video: 'g.mp4' },
    ])
    // The fifth character from the end is the one before ".mp4", which is enough to tell these
    // videos apart.
    expect(videos.map(({ videoUrl }) => videoUrl!.at(-5))).toEqual(['a', 'b', 'd', 'e', 'f'])
    expect(videos[0]!.imageUrl).toBe('https://media.example/a.jpg')
    // Product 2 has no cover, so a snapshot of the video itself serves as one.
    expect(videos[2]!.imageUrl).toBe('https://media.example/d.mp4?x-oss-process=video/snapshot,t_0,f_jpg&burn=1')
  })
})

it('keeps the special characters and line breaks of a plain-text introduction', () => {
  // The Windows line break becomes a single `<br>`, not two.
  expect(textToRichHtml('灰分 < 8 & 硫 > 0\r\n低磷')).toBe('灰分 &lt; 8 &amp; 硫 &gt; 0<br>低磷')
  // Text that already contains a tag, even in capitals, is kept as HTML, including its line break.
  expect(textToRichHtml('<P>一\n二</P>')).toBe('<P>一\n二</P>')
  expect([undefined, 5, ''].map(textToRichHtml)).toEqual(['', '', ''])
})

describe('the goods of a source', () => {
  it('are never requested without a filter for the source', () => {
    // Undefined means that there is no usable filter. An empty list would instead ask for the
    // goods of every source.
    expect(goodsFilter({ coaltype: '煤厂', id: '5' }, { id: 5 })).toBeUndefined()
    expect(goodsFilter({}, {})).toBeUndefined()
    // The producer's id may be in either of two fields, which is why both entries share one
    // `or_group`. The source's own id 5 isn't used here, and the state is a separate condition.
    expect(goodsFilter({ coaltype: '煤矿', id: '5', producer_id: '9' }, {})).toEqual([
      { field: 'mine_factory_id', value: '9', or_group: '1' },
      { field: 'producer_id', value: '9', or_group: '1' },
      { field: 'goods_state', value: 1 },
    ])
  })

  it('are grouped by factory, with the rest at the end', () => {
    // The position in the list serves as the id, so the unnamed item has id 1.
    const goods = ['乙', undefined, '甲', '乙'].map((mine_factory_show_name, id) => ({ id, mine_factory_show_name, goods_show_name: '', product_type: '' }))
    // Groups keep the order in which their names first appear, 乙 before 甲. The unnamed item comes
    // last although it was second in the input.
    expect(groupByProducer(goods).map(({ name, goods }) => [name, ...goods.map(({ id }) => id)])).toEqual([['乙', 0, 3], ['甲', 2], ['其他商品', 1]])
  })
})

it('shows different facts for mines and for yards', () => {
  // One record with the fields of both kinds, so the differences below come from the flag alone:
  // true for a mine, false for a yard.
  const stopped = { name: '甲', produce_status: '倒采面', produce_status_time: '2024-05-07', year_capacity: 90, wash_equipment: true, dry_equipment: true }
  const told = (facts: [string, string][]) => facts.map(fact => fact.join(''))
  expect(told(introductionOf(stopped, true))).toContain('倒采面时间：2024-05-07')
  expect(told(introductionOf(stopped, false))).toHaveLength(2)
  // Missing values are shown as 未知 instead of being left out.
  expect(told(factsOf(stopped, true))).toEqual(['主要经营：未知', '开采方式：未知', '热值范围：未知', '年产能：90万吨'])
  // The same 90 is a yearly capacity in 万吨 for a mine, but a processing capacity without a unit
  // for a yard. Both pieces of equipment are joined in one fact.
  expect(told(factsOf(stopped, false)).slice(-2)).toEqual(['生产加工能力：90', '设备：水洗设备、烘干煤泥设备'])
})
