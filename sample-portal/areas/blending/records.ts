/*
 * Serves a user's saved coal blends from one shared collection, which starts out with two sample
 * records. The list routes go through the same helper, which keeps to the caller's own records,
 * turns their order round and strips the owner before they leave. New blends are appended with
 * owner and times set here, so storage order is also age order, and the lists depend on that. The
 * sample rows are read inside a callback because the constants they need are declared further
 * down; running it while the module still loads would throw.
 */
import type { BlendingRecordForm, StoredBlendingRecord } from '@/api/records/blending'
import { moment } from '../../clock'
import { answer, pageOf, post, refuse } from '../../portal'
import type { UserCall } from '../../portal'
import { collection } from '../../records'

interface OwnRecord extends StoredBlendingRecord {
  id: number
  user_id: number
}

/** Finished blends, newest last. */
export const blendingRecords = collection<OwnRecord>('blending records', () => firstRecords.map(({ daysAgo, ...form }, i) => {
  // Offsets count minutes: 12 days ago gives -17280 - 95 = -17375.
  const time = moment(-60 * 24 * daysAgo - 95)
  return { ...form, id: 7501 + i, user_id: 1003, create_time: time, update_time: time }
}))

/**
 * Without a second argument every record of the caller fits. The reversal puts the newest first,
 * and user_id is taken out of each row shown.
 */
const shown = (call: UserCall, fits: (record: OwnRecord) => boolean = () => true) => pageOf(
  blendingRecords.where(record => record.user_id === call.user.id && fits(record)).reverse(),
  { page: call.body.page, size: call.body.size },
  { show: ({ user_id, ...record }) => record },
)

post('/ai/coal-blending-record/page', call => shown(call))
// A demand blend saved without its demand snapshot is left out here but still appears in the plain
// list.
post('/ai/coal-blending-record/demand-history-page', call => shown(call, ({ blend_type, demand_snapshot }) => blend_type === 'demand' && Boolean(demand_snapshot)))

post('/ai/coal-blending-record/create', ({ body, user }) => {
  // Picking the fields by name keeps a request from setting id, user_id or is_favorite. The type
  // is not checked at run time.
  const { blend_type, title, demand_snapshot, coal_sources_snapshot, result_snapshot, source_ratio_snapshot, calorific_value, sulfur_content, price, coal_source_count }: BlendingRecordForm = body
  // Only the kind and the result are required; the other fields are stored as they come, even when
  // undefined.
  if (!['demand', 'have'].includes(blend_type) || !result_snapshot)
    return refuse('配煤记录不完整')
  // Read once, so that both times of a new record are equal.
  const time = moment()
  const { id } = blendingRecords.add({
    blend_type,
    title,
    demand_snapshot,
    coal_sources_snapshot,
    result_snapshot,
    source_ratio_snapshot,
    calorific_value,
    sulfur_content,
    price,
    coal_source_count,
    user_id: user.id,
    is_favorite: 0,
    create_time: time,
    update_time: time,
  })
  return answer({ id })
})

post('/ai/coal-blending-record/favorite', ({ body, user }) => {
  const record = blendingRecords.get(body.id)
  // An unknown id gives undefined here, so a missing record and somebody else's get the same
  // refusal.
  if (record?.user_id !== user.id)
    return refuse('配煤记录不存在')
  // Repeating the call changes nothing more, and update_time stays as it was.
  record.is_favorite = 1
  return answer(null, '收藏成功')
})

/**
 * The result snapshots below are literals worked out from these figures, such as 0.3 × 5800 + 0.7
 * × 4900 = 5170, so a change here means recalculating them.
 */
const sources = [
  { id: 7001, name: '神木洗末煤', heat_value: 5800, sulfur_content: 0.35, price: 655, moisture_content: 13.5, ash_content: 8.2, volatile_content: 31.4, fixed_carbon: 46.9, inputType: 'input', uniqueKey: 'input-7001' },
  { id: 7002, name: '府谷混煤', heat_value: 4900, sulfur_content: 0.62, price: 508, moisture_content: 15.2, ash_content: 16.4, volatile_content: 28.8, fixed_carbon: 39.6, inputType: 'input', uniqueKey: 'input-7002' },
]
/**
 * Ratios are matched to the sources by position. Whatever is left in rest gets a percent sign, so
 * a new field of a source that isn't a percentage must be taken out by name, as inputType and
 * uniqueKey are.
 */
const shares = (...ratios: string[]) => JSON.stringify(sources.map(({ id, name, price, heat_value, inputType, uniqueKey, ...rest }, i) => ({
  id,
  name,
  ratio: ratios[i],
  price: `¥${price}`,
  heat_value: `${heat_value}kCal/kg`,
  ...Object.fromEntries(Object.entries(rest).map(([field, value]) => [field, `${value}%`])),
})))

/** One record of each kind, so that both can be opened again. */
const firstRecords: (Omit<StoredBlendingRecord, 'id' | 'create_time' | 'update_time'> & { daysAgo: number })[] = [
  {
    daysAgo: 12,
    blend_type: 'have',
    title: '根据已有煤源配煤',
    coal_sources_snapshot: JSON.stringify(sources.map((source, i) => ({ ...source, ratio: i ? '70' : '30' }))),
    result_snapshot: JSON.stringify({ resultData: { price: '552.1', heat_value: '5170', sulfur_content: '0.54', fixed_carbon: '41.79', ash_content: '13.94', volatile_content: '29.58', moisture_content: '14.69' } }),
    source_ratio_snapshot: shares('30%', '70%'),
    calorific_value: '5170',
    sulfur_content: '0.54',
    price: '552.1',
    coal_source_count: 2,
    is_favorite: 1,
  },
  {
    daysAgo: 3,
    blend_type: 'demand',
    title: '根据合同需求配煤找煤',
    demand_snapshot: JSON.stringify({
      demandState: { heat_value: '5200', sulfur_content: '0.6', price: '560', totalDemand: '', moisture_content: '', ash_content: '', volatile_content: '', fixed_carbon: '' },
      calorificStep: 50,
      sulfurMax: '',
    }),
    coal_sources_snapshot: JSON.stringify(sources),
    result_snapshot: JSON.stringify({
      resultData: { price: 548.84, calorificValue: 5150, st_ar: 0.54, fcad: 41.63, aar: 14.12, vart: 29.52, mt: 14.73, title: '配煤成功', msg: '这是达标配比中成本最低的，比合同单价低11.16元/吨。', has_result: true, has_tolerance: false, unit_price_over_contract: false },
      coalType: [{ coalName: '神木洗末煤', percentage: '27.78%' }, { coalName: '府谷混煤', percentage: '72.22%' }],
    }),
    source_ratio_snapshot: shares('27.78%', '72.22%'),
    calorific_value: 5150,
    sulfur_content: 0.54,
    price: 548.84,
    coal_source_count: 2,
    is_favorite: 0,
  },
]
