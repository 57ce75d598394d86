/*
 * Turns a coal source into label and value pairs: first its introduction, then facts chosen by
 * whether it is a mine or a yard. Rows added by a conditional spread vanish when they have no
 * content; the others stay and fall back to a substitute text.
 */
import type { CoalSourceEntity } from '@/api/records/coal-sources'
import { valueOrUnknown } from '@/utils/text'
import { temporaryStop } from '../produce-status'

type Facts = [label: string, value: string][]

/**
 * Ordinary spaces in a row would collapse into one in HTML, so the padding inside the short label
 * needs this character.
 */
const nbsp = '\u00A0'

/** Name, mining area and the time of a temporary stop. The time of 倒采面 (a change of the mining face) is only shown for mines. */
export function introductionOf(source: CoalSourceEntity, isMine: boolean): Facts {
  // A yard with 倒采面 gets no time row, but one with 检修 still gets "检修时间：".
  const stop = isMine || source.produce_status !== '倒采面' ? temporaryStop(source) : undefined
  return [
    [`全${nbsp.repeat(6)}称：`, source.name ?? ''],
    ['所在矿区：', valueOrUnknown(source.mining_area)],
    ...stop ? [[`${stop}时间：`, source.produce_status_time ?? ''] satisfies Facts[number]] : [],
  ]
}

export function factsOf(source: CoalSourceEntity, isMine: boolean): Facts {
  const { main_operate, exploit_method, calorific_range, year_capacity } = source
  if (isMine) {
    return [
      ['主要经营：', valueOrUnknown(main_operate)],
      ['开采方式：', valueOrUnknown(exploit_method)],
      ['热值范围：', valueOrUnknown(calorific_range)],
      ...year_capacity ? [['年产能：', `${year_capacity}万吨`] satisfies Facts[number]] : [],
    ]
  }
  const equipment = [
    source.wash_equipment && '水洗设备',
    source.desulfuriza_equipment && '脱硫设备',
    source.roller_equipment && '滚筒筛设备',
    source.separa_equipment && '干选设备',
    source.dry_equipment && '烘干煤泥设备',
  ].filter(Boolean)
  // Yards show their capacity as it is, even when missing; mines add 万吨 or drop the row.
  return [
    ['主要经营：', valueOrUnknown(main_operate)],
    ['经营煤种：', valueOrUnknown(source.operate_coal_type)],
    ['主要经营块型：', valueOrUnknown(source.operate_block_type)],
    ['生产状态：', valueOrUnknown(source.produce_status)],
    ['Kalvora认证等级：', valueOrUnknown(source.coal_grade)],
    ['热值范围：', valueOrUnknown(calorific_range)],
    ['生产加工能力：', valueOrUnknown(year_capacity)],
    ...equipment.length ? [['设备：', equipment.join('、')] satisfies Facts[number]] : [],
  ]
}
