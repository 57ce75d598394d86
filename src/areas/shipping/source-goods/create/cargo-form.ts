/*
 * Holds the form for one load and turns it into the request for the carriers' platform. `toSource`
 * calls `readTerms`, which looks for empty fields first, then checks values and converts them;
 * after that come the distance check and the shipper's data. The first problem stops the work with
 * an error, so the user sees one message at a time.
 */
import type { ZurParty, ZurSource } from '@/api/records/trucking'
import type { CargoPlace } from '@/components/cargo-place/cargo-place'
import { blankPlace } from '@/components/cargo-place/cargo-place'
import type { Problem } from '@/platform/problems'
import { firstProblem, FormError } from '@/platform/problems'
import type { GoodsClassCode, settlementModes, VehicleTypeCode } from '@/utils/trucking'
import { assertMinimumHaulDistance, buildFreightAddress, parseMoneyAmount, settlementModeCode } from '@/utils/trucking'

/** One load for the carriers' platform, as the shipper fills it in. */
export interface CargoForm {
  goods_name: string
  /**
   * Empty until the user chooses; `readTerms` refuses it then, which also narrows the type to a
   * real code.
   */
  goodsClass: GoodsClassCode | ''
  require_vehicle_num: number
  /**
   * Kept as typed, like `preLoadMax`, so that `readTerms` can refuse input such as '12.' or '1e3'
   * instead of a number that was already converted.
   */
  transport_price: string
  settlement_type: typeof settlementModes[number]
  vehicleType: VehicleTypeCode | ''
  preLoadMax: string
  shipment: CargoPlace
  receipt: CargoPlace
  private_source_flag: '是' | '否' | ''
}

export const blankForm = (): CargoForm => ({
  goods_name: '',
  goodsClass: '',
  require_vehicle_num: 1,
  transport_price: '',
  settlement_type: '按最小',
  vehicleType: '',
  preLoadMax: '',
  shipment: blankPlace(),
  receipt: blankPlace(),
  private_source_flag: '',
})

/** Finds the first of these required fields that is empty. `readTerms` checks the others. */
function findGap({ goods_name, transport_price, shipment, receipt, private_source_flag }: CargoForm): Problem | undefined {
  // A place counts as chosen once it has a `remark`. Gaps in its address, such as a missing city,
  // come up later in `buildFreightAddress`.
  return firstProblem([
    [!goods_name, '请输入货物名称', '货物名称'],
    [!transport_price, '请输入运价', '运价'],
    [!shipment.remark, '请选择发货地', '发货地'],
    [!receipt.remark, '请选择收货地', '收货地'],
    [!private_source_flag, '请选择私密货源', '私密货源'],
  ])
}

/**
 * Leaves out the fields that don't come from the form; `toSource` adds them.
 */
type Terms = Omit<ZurSource['source'], 'sourceNo' | `customer${string}`>

/** The load in the platform's format. Throws an error whose message is for the user. */
export function readTerms(form: CargoForm): Terms {
  const gap = findGap(form)
  if (gap)
    throw new FormError(gap.message, gap.field)
  const driverFreight = parseMoneyAmount(form.transport_price, '运价')
  // Refuses 0, negative numbers, fractions such as 1.5, and NaN.
  if (!Number.isInteger(form.require_vehicle_num) || form.require_vehicle_num < 1)
    throw new FormError('车辆数须为正整数', '所需车辆数')
  // Spaces around the name don't count towards the 20, since the trimmed name is what is sent.
  if (form.goods_name.trim().length > 20)
    throw new FormError('货物名称最多 20 字', '货物名称')
  if (!form.goodsClass)
    throw new FormError('请选择货物类型', '货物类型')
  if (!form.vehicleType)
    throw new FormError('请选择车型', '车型')
  // The tons and both addresses are checked while this object is built, so their errors come after
  // those above, in the order of the fields.
  return {
    goodsTypeName: form.goods_name.trim(),
    codeSetKey: form.goodsClass,
    driverFreight,
    carModelCode: form.vehicleType,
    preLoadMax: parseMoneyAmount(form.preLoadMax, '预装最大吨数'),
    settlementTonsRuleId: settlementModeCode(form.settlement_type),
    shipment: buildFreightAddress(form.shipment, '发货地'),
    receipt: buildFreightAddress(form.receipt, '收货地'),
  }
}

/** The shipper is both the sender and the receiver. */
export function toSource(form: CargoForm, { type, name, code }: ZurParty, sourceNo: string): ZurSource {
  const terms = readTerms(form)
  // Works on the converted addresses, so it has to follow `readTerms`. Callers that use
  // `readTerms` alone don't get this check.
  assertMinimumHaulDistance(terms.shipment, terms.receipt)
  return {
    source: {
      sourceNo,
      customerAType: type,
      customerAName: name,
      customerACode: code,
      customerBType: type,
      customerBName: name,
      customerBCode: code,
      ...terms,
    },
    requireVehicleNum: form.require_vehicle_num,
    privateSource: form.private_source_flag === '是',
    tradeType: '货主自派',
  }
}
