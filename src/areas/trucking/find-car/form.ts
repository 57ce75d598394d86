/*
 * Holds the state of the form for finding a truck and converts it for storage and sending. The
 * state starts empty or comes from a draft or an earlier order, and findFormProblem then tells
 * whether the main parts are filled in. toOrder makes a truck request from it without further
 * checks, whereas toSource makes a load for the carriers' platform and throws an error at the
 * first value it can't accept. toOrder and fromOrder belong together: what one writes into the
 * address fields, the other must be able to read back.
 */
import type { NewTransportOrder, TransportOrder, ZurParty, ZurSource } from '@/api/records/trucking'
import type { Id } from '@/api/types'
import type { CargoPlace } from '@/components/cargo-place/cargo-place'
import { blankPlace } from '@/components/cargo-place/cargo-place'
import { readJsonQuery } from '@/platform/address'
import type { Problem } from '@/platform/problems'
import { firstProblem, FormError } from '@/platform/problems'
import { fullAddress, regionOf, withoutRegion } from '@/utils/places/full-address'
import { anyVehicle, assertMinimumHaulDistance, buildFreightAddress, defaultGoodsCategoryCode, parseMoneyAmount, parseOptionalMoneyAmount, settlementModeCode, validatePartyIdentity } from '@/utils/trucking'
import type { FindCarCargoInfo, PublishMode } from './cargo-info/cargo'
import { FindCarPublishMode } from './cargo-info/cargo'

export interface FindCarState {
  loadAddressInfo: CargoPlace
  unloadAddressInfo: CargoPlace
  /** Yuan per ton. */
  transport_price: string
  /**
   * Empty until the goods are entered, which findFormProblem recognises by goods_name. toOrder
   * copies all its fields into the request, so a field added here is sent as well.
   */
  cargoInfoData: Partial<FindCarCargoInfo>
  require_vehicle_num: number
}

export interface FindCarDraft {
  /**
   * The type promises a number, but fromDraft also accepts text such as '2'.
   */
  settlementMode: PublishMode
  state: FindCarState
}

export const emptyState = (): FindCarState =>
  ({ loadAddressInfo: blankPlace(), unloadAddressInfo: blankPlace(), transport_price: '', cargoInfoData: {}, require_vehicle_num: 1 })

/**
 * A place or the goods count only once they have a name. The vehicle count starts at 1, so any
 * other number is content.
 */
export const hasContent = ({ loadAddressInfo, unloadAddressInfo, cargoInfoData, transport_price, require_vehicle_num }: FindCarState): boolean =>
  Boolean(loadAddressInfo.name || unloadAddressInfo.name || cargoInfoData.goods_name || transport_price) || Number(require_vehicle_num) !== 1

/** In drafts of earlier versions, places may have fields that don't exist any more. They are left out. */
export function fromDraft({ settlementMode, state }: FindCarDraft): { mode: PublishMode; state: FindCarState } {
  // Supplies the defaults and, through its blank place, the list of fields that a place may have.
  const known = emptyState()
  // Goes through the fields of the blank place, not of the stored one. That drops unknown fields
  // and fills in missing ones in a single pass.
  const place = (stored: Partial<CargoPlace> = {}) =>
    Object.fromEntries(Object.entries(known.loadAddressInfo).map(([field, blank]) => [field, stored[field as keyof CargoPlace] ?? blank])) as unknown as CargoPlace
  // Any mode other than 2, even a missing one, becomes 网络货运. The parts of the state may be
  // missing, but state itself must be an object.
  return {
    mode: Number(settlementMode) === FindCarPublishMode.找车 ? FindCarPublishMode.找车 : FindCarPublishMode.网络货运,
    state: {
      loadAddressInfo: place(state.loadAddressInfo),
      unloadAddressInfo: place(state.unloadAddressInfo),
      transport_price: state.transport_price ?? known.transport_price,
      cargoInfoData: state.cargoInfoData ?? known.cargoInfoData,
      require_vehicle_num: state.require_vehicle_num ?? known.require_vehicle_num,
    },
  }
}

// ---- Repeating an earlier request

const firstOf = (...texts: (string | undefined)[]): string => texts.find(Boolean) ?? ''

/** Some requests describe their places only in plain fields, without JSON. */
function toPlace(json: string | undefined, shortName: string | undefined, details: string | undefined, contact: string | undefined, phone: string | undefined): CargoPlace {
  // Without readable JSON the place starts empty, and the plain fields fill in what they can.
  const place = readJsonQuery<CargoPlace>(json) ?? {}
  const { province = '', city = '', district = '', latitude = '', longitude = '' } = place
  // The plain field comes first, then the search goes from the most specific name to the most
  // general one. If only the city 榆林市 is known, the remark is 榆林市.
  const remark = firstOf(shortName, place.remark, place.name, district, city, province)
  // The name falls back to the remark because findFormProblem takes a place without a name for a
  // missing one. The details may begin with the region, as toOrder sends the full address. It has
  // to be cut off here, or the next request would contain it twice.
  return {
    name: firstOf(place.name, remark),
    address: withoutRegion(firstOf(details, place.address), place),
    remark,
    userName: firstOf(contact, place.userName),
    userPhone: firstOf(phone, place.userPhone),
    region: firstOf(place.region, regionOf(place)),
    province,
    city,
    district,
    latitude,
    longitude,
  }
}

/**
 * A transport price of 0 becomes empty through ||, so the user has to enter one, while ?? keeps 0
 * for the fees and the loss. A vehicle count of 0 or one that isn't a number becomes 1. Fields for
 * the carriers' platform, such as trade_type, aren't restored.
 */
export const fromOrder = (order: Partial<TransportOrder>): FindCarState => ({
  loadAddressInfo: toPlace(order.start_address_json, order.short_name_start_address, order.start_address_details, order.seller_org_name, order.seller_org_phone),
  unloadAddressInfo: toPlace(order.end_address_json, order.short_name_end_address, order.end_address_details, order.buyer_org_name, order.buyer_org_phone),
  transport_price: String(order.transport_price || ''),
  cargoInfoData: {
    goods_name: order.goods_name ?? '',
    load_price: String(order.load_price ?? ''),
    unload_price: String(order.unload_price ?? ''),
    settlement_type: order.settlement_type ?? '',
    settlement_time: order.settlement_time ?? '',
    allowable_loss: order.allowable_loss ?? '',
    load_unload: order.load_unload ?? '',
  },
  require_vehicle_num: Number(order.require_vehicle_num) || 1,
})

// ---- Publishing

export function findFormProblem({ loadAddressInfo, unloadAddressInfo, cargoInfoData, transport_price, require_vehicle_num }: FindCarState): Problem | undefined {
  // The negated comparison for the vehicles also catches NaN, which "< 1" would let through. A
  // count of 2.5 passes here and is refused only in toSource.
  return firstProblem([
    [!loadAddressInfo.name || !unloadAddressInfo.name, '请填写地址信息'],
    [!cargoInfoData.goods_name, '请填写货物信息', '货物信息'],
    [!transport_price, '请输入运价', '运价'],
    [!(Number(require_vehicle_num) >= 1), '请输入所需车辆', '所需车辆'],
  ])
}

/** Turns the form into a truck request. */
export const toOrder = ({ cargoInfoData, loadAddressInfo: from, unloadAddressInfo: to, transport_price, require_vehicle_num }: FindCarState, company: Id): NewTransportOrder => ({
  ...cargoInfoData,
  seller_org_id: company,
  seller_name: from.userName,
  seller_org_name: from.userName,
  seller_org_phone: from.userPhone,
  short_name_start_address: from.remark,
  start_address: from.city,
  start_address_details: fullAddress(from),
  start_address_json: JSON.stringify(from),
  buyer_org_name: to.userName,
  buyer_org_phone: to.userPhone,
  short_name_end_address: to.remark,
  end_address: to.city,
  end_address_details: fullAddress(to),
  end_address_json: JSON.stringify(to),
  transport_price,
  require_vehicle_num: Number(require_vehicle_num),
  order_source: 1,
  order_type: '想找车',
  type: '代找车',
})

/** Turns the form into a load for the carriers' platform. The shipper is sender and receiver. Errors have a message for users. */
export function toSource({ cargoInfoData: cargo, loadAddressInfo, unloadAddressInfo, transport_price, require_vehicle_num }: FindCarState, shipper: ZurParty, sourceNo: string): ZurSource {
  // Always throws. Where TypeScript has to narrow a type afterwards, callers write "return
  // refuse(...)", because a plain call of this function doesn't end the branch for the compiler.
  const refuse = (text: string, field?: string): never => {
    throw new FormError(text, field)
  }
  if (shipper.type !== 1)
    refuse('收发货主体必须为企业')
  validatePartyIdentity(shipper, '发货方')
  validatePartyIdentity(shipper, '收货方')
  const goodsTypeName = (cargo.goods_name ?? '').trim()
  // The length is measured after trimming: 20 characters of 煤 pass, 21 don't.
  if (!goodsTypeName || goodsTypeName.length > 20)
    refuse('货物名称须为 1 至 20 字', '货物信息')
  const requireVehicleNum = Number(require_vehicle_num)
  // Number.isInteger is false for NaN as well as for 2.5, so text that isn't a number is refused
  // too.
  if (!Number.isInteger(requireVehicleNum) || requireVehicleNum < 1)
    refuse('所需车辆须为正整数', '所需车辆')
  const { trade_type: tradeType, private_source_flag: privateSource } = cargo
  // Drafts can contain any text here, and fromOrder leaves the field out, so the value is compared
  // with the two permitted ones despite its type.
  if (tradeType !== '货主自派' && tradeType !== '平台代找车')
    return refuse('请选择调车方式', '货物信息')
  // false is a valid answer. Only a missing one, undefined or null, is refused, which a check for
  // falsy values couldn't tell apart.
  if (typeof privateSource !== 'boolean')
    return refuse('请选择私密货源', '货物信息')
  const shipment = buildFreightAddress(loadAddressInfo, '装货地')
  const receipt = buildFreightAddress(unloadAddressInfo, '卸货地')
  // Needs both built addresses, so a place with invalid coordinates is reported as such before any
  // distance is compared.
  assertMinimumHaulDistance(shipment, receipt)
  const [name, code] = [shipper.name.trim(), shipper.code.trim().toUpperCase()]
  // The amounts are parsed while the result is built, so a malformed price throws and no partial
  // load gets out. The goods category and the vehicle type are the constants, even if the cargo
  // data has its own. An empty loading or unloading fee gives null.
  return {
    source: {
      sourceNo,
      customerAType: shipper.type,
      customerAName: name,
      customerACode: code,
      customerBType: shipper.type,
      customerBName: name,
      customerBCode: code,
      goodsTypeName,
      codeSetKey: defaultGoodsCategoryCode,
      carModelCode: anyVehicle,
      preLoadMax: parseMoneyAmount(cargo.preLoadMax, '预装最大吨数'),
      driverFreight: parseMoneyAmount(transport_price, '运价'),
      settlementTonsRuleId: settlementModeCode(cargo.settlement_type),
      shipment,
      receipt,
    },
    requireVehicleNum,
    privateSource,
    tradeType,
    loadPrice: parseOptionalMoneyAmount(cargo.load_price, '装车费'),
    unloadPrice: parseOptionalMoneyAmount(cargo.unload_price, '卸车费'),
  }
}
