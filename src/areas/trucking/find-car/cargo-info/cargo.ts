/*
 * Converts the goods part of the form between stored cargo data and a form made up of strings,
 * under rules that depend on the publish mode. toForm fills in the form, findCargoProblem looks
 * for what is missing or malformed, and toCargoInfo builds the record that goes back. toCargoInfo
 * checks nothing itself, so the form has to pass findCargoProblem with the same mode first.
 */
import type { Problem } from '@/platform/problems'
import { firstProblem } from '@/platform/problems'
import { anyVehicle, carrierPlatform, defaultGoodsCategoryCode, firstNumber, isOther, settlementModes } from '@/utils/trucking'
import type { GoodsClassCode, VehicleTypeCode } from '@/utils/trucking'

/** How a load is published: on the carriers' platform, which sends an invoice for the freight, or as a truck request. */
export const FindCarPublishMode = { 网络货运: 1, 找车: 2 } as const
export type PublishMode = typeof FindCarPublishMode[keyof typeof FindCarPublishMode]

/** The goods and the terms of their transport, as the cargo page returns them to the form. */
export interface FindCarCargoInfo {
  goods_name: string
  /** Yuan per truck. */
  load_price: string
  unload_price: string
  settlement_type: string
  // On the carriers' platform
  trade_type?: '货主自派' | '平台代找车'
  codeSetKey?: GoodsClassCode
  carModelCode?: VehicleTypeCode
  preLoadMax?: string
  logistics_platform?: string
  private_source_flag?: boolean
  // For truck requests
  settlement_time?: string
  /**
   * toCargoInfo stores the result of firstNumber here, while an earlier order without a value
   * gives an empty string, so readers must accept both.
   */
  allowable_loss?: number | string
  load_unload?: string
}

export interface CargoForm {
  goods_name: string
  preLoadMax: string
  load_price: string
  unload_price: string
  settlement_type: string
  settlement_time: string
  allowable_loss: string
  load_unload: string
  /**
   * Empty means that nothing was chosen yet. findCargoProblem refuses that on the carriers'
   * platform, which matters because toCargoInfo would turn it into false.
   */
  private_source_flag: '' | '是' | '否'
}

/**
 * The order counts: toForm preselects the first option.
 */
export const settlementOptions = (mode: PublishMode): readonly string[] =>
  mode === FindCarPublishMode.网络货运 ? settlementModes : ['转账打卡', '现金支付', '平台结算']

/** Fills in the form with what was entered before, if anything. */
export function toForm(mode: PublishMode, { private_source_flag, allowable_loss, ...cargo }: Partial<FindCarCargoInfo>): CargoForm {
  // A stored type that this mode doesn't offer gives way to the first option. In a truck request,
  // '收货吨重' becomes '转账打卡'.
  const options = settlementOptions(mode)
  return {
    goods_name: cargo.goods_name ?? '',
    preLoadMax: cargo.preLoadMax ?? '',
    load_price: String(cargo.load_price ?? ''),
    unload_price: String(cargo.unload_price ?? ''),
    settlement_type: options.includes(cargo.settlement_type ?? '') ? cargo.settlement_type! : options[0]!,
    settlement_time: cargo.settlement_time ?? '',
    allowable_loss: String(allowable_loss ?? ''),
    load_unload: cargo.load_unload ?? '',
    private_source_flag: typeof private_source_flag === 'boolean' ? private_source_flag ? '是' : '否' : '',
  }
}

/**
 * loss and queue affect only the wording: after the choice "other" the user is asked to fill in a
 * value, otherwise to choose one.
 */
export function findCargoProblem(form: CargoForm, mode: PublishMode, loss?: string, queue?: string): Problem | undefined {
  // The pattern admits 33 and 33.25 but not 33.256 or -1, and the comparison then excludes 0. A
  // loss of '0' passes, since it is a non-empty string.
  return firstProblem([
    [!form.goods_name, '请输入货物名称', '货物名称'],
    [!form.settlement_type, '请选择运费结算方式', '运费结算方式'],
    ...mode === FindCarPublishMode.网络货运
      ? [
          [!/^\d+(?:\.\d{1,2})?$/.test(form.preLoadMax) || Number(form.preLoadMax) <= 0, '预装最大吨数须为正数且最多两位小数', '预装最大吨数'],
          [!form.private_source_flag, '请选择私密货源', '私密货源'],
        ] as const
      : [
          [!form.settlement_time, '请选择运费结算时间', '运费结算时间'],
          [!form.allowable_loss, isOther(loss) ? '请填写货损让' : '请选择货损让', '货损让'],
          [firstNumber(form.allowable_loss) === undefined, '请输入货损让数值', '货损让'],
          [!form.load_unload, isOther(queue) ? '请填写装卸排队情况' : '请选择装卸排队情况', '装卸排队情况'],
        ] as const,
  ])
}

export function toCargoInfo({ goods_name, load_price, unload_price, settlement_type, ...form }: CargoForm, mode: PublishMode): FindCarCargoInfo {
  // Only these four fields are common to both modes. The rest is picked per mode below, so that
  // entries for the other mode don't get into the result.
  const cargo = { goods_name, load_price, unload_price, settlement_type }
  return mode === FindCarPublishMode.网络货运
    ? {
        ...cargo,
        trade_type: '货主自派',
        codeSetKey: defaultGoodsCategoryCode,
        carModelCode: anyVehicle,
        preLoadMax: form.preLoadMax,
        logistics_platform: carrierPlatform,
        private_source_flag: form.private_source_flag === '是',
      }
    : { ...cargo, settlement_time: form.settlement_time, allowable_loss: firstNumber(form.allowable_loss), load_unload: form.load_unload }
}
