import { Random } from './random'

/** Fields that a real back end doesn't have for every record. Don't add what it always has, such as ids and states. */
const optional = new Set(`
  adjustment_range article_source avg_fare_t_r avg_fare_y_r cancel_reason company_type contact_phone
  cover_image create_dt customer deliver_address_json desc down_count enterprise_intro fcad focus_num followers_num
  goods_deliver_gross goods_deliver_tare granularity load_fee loss_number moisture_value mt
  one_vote_gains original_price overview picture_url rate_gains read_num region_name
  sales_count seller_icon sellerCompanyManage series service_content share_num shuifen st_ar summarize_content
  supplier_grade supplier_phone total_thumb_up transport_type two_vote_gains views_count volatilize_value
  vote_gains yoy_change_value ytd_change_value
`.trim().split(/\s+/))

/** Messages without information, which a real back end may leave out. */
const general = new Set<unknown>(['操作成功', '查询成功'])

const isEmptyList = (value: unknown) => Array.isArray(value) && value.length === 0

/** A chart has no id. Its seed is its name or, without one, the request without its dates. */
const seedOf = ({ id, supplier, categories, viewName }: Record<string, any>, asked: string) =>
  id ?? supplier?.id ?? (categories && (viewName ?? `for ${asked.replaceAll(/\d{4}-\d\d-\d\d/g, '')}`))

/** Leaves out some values of a chart's lines. */
const withGaps = (lines: { name?: string; data: unknown[] }[], days: string[]) =>
  lines.map(line => ({ ...line, data: line.data.map((value, i) => new Random(`${line.name} ${days[i]}`).chance(0.03) ? null : value) }))

/**
 * The JSON of a response as a real back end writes it: some fields are null or missing, and `data` is missing if it is an empty
 * list.
 */
export const serializeResponse = (answer: unknown, asked = ''): string => JSON.stringify(answer, function (this: Record<string, any>, name, value) {
  if (this === answer && name === 'data' && isEmptyList(value))
    return undefined
  if (this === answer && name === 'msg' && general.has(value))
    return undefined
  const seed = seedOf(this, asked)
  // `short_name` may only be missing where `name` can replace it.
  const isOptional = name === 'skuList' ? isEmptyList(value) : name === 'short_name' ? Boolean(this.name) : optional.has(name)
  // The changes of a coal's two prices (`one_vote_…` and `two_vote_…`) are missing together.
  const chance = isOptional && seed ? new Random(`${name.replace('two_vote', 'one_vote')} ${seed}`).next() : 1
  if (chance < 0.2)
    return chance < 0.1 ? null : undefined
  return name === 'series' && this.categories ? withGaps(value, this.categories) : value
})
