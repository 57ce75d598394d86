import type { NewTransportOrder, TransportOrder, TransportPlace, TransportPriceType } from '@/api/records/trucking'
import type { Id } from '@/api/types'
import { readJsonQuery } from '@/platform/address'
import type { Problem } from '@/platform/problems'
import { firstProblem } from '@/platform/problems'
import { fullAddress, regionOf, withoutRegion } from '@/utils/places/full-address'
import { maskPhoneNumber } from '@/utils/text'

/** A truck request while it is filled in, on several pages. */
export interface RequestForm {
  /** Loading and unloading place. */
  load?: AddressDraft
  unload?: AddressDraft
  cargo?: CargoDraft
  priceType: TransportPriceType
  /** The texts of both price fields. Only that of the chosen type is sent. */
  prices: Record<TransportPriceType, string>
  settlementType: string
  settlementTime: string
}

export interface AddressDraft {
  /** Province, city and district as one text. */
  region: string
  /** The detailed address, usually without the region. */
  addressDetail: string
  /** The codes of the region that was last chosen from the list. The list opens on this region the next time. */
  areaCode?: string[]
  nameValue: string
  phoneValue: string
  regionObj: TransportPlace
}

export interface CargoDraft {
  formData: {
    goods_name: string
    require_vehicle_num: number
    /** Yuan per truck. */
    load_price: string
    unload_price: string
  }
  /** Empty if none is given. */
  allowable_loss: string
  load_unload: string | null
}

export const newForm = (): RequestForm => ({ priceType: '一口价', prices: { 一口价: '', 可议价: '' }, settlementType: '', settlementTime: '' })

/** Removes the region from the detailed address, since the user may have typed or pasted it there, too. */
export const confirmPlace = (place: AddressDraft): AddressDraft => ({ ...place, addressDetail: withoutRegion(place.addressDetail.trim(), place.regionObj) })

function toAddress(json: string | undefined, details = '', nameValue = '', phoneValue = ''): AddressDraft {
  const { province = '', city = '', district = '', latitude, longitude } = readJsonQuery<TransportPlace>(json) ?? {}
  const regionObj = { province, city, district, latitude, longitude }
  return { region: regionOf(regionObj), addressDetail: withoutRegion(details, regionObj), nameValue, phoneValue, regionObj }
}

/** Fills in the form with an earlier request, to repeat it. */
export function formOf(order: TransportOrder): RequestForm {
  const { transport_price_type: type } = order
  const { priceType, prices } = newForm()
  return {
    load: toAddress(order.start_address_json, order.start_address_details, order.seller_org_name, order.seller_org_phone),
    unload: toAddress(order.end_address_json, order.end_address_details, order.buyer_org_name, order.buyer_org_phone),
    cargo: {
      formData: {
        goods_name: order.goods_name ?? '',
        require_vehicle_num: Number(order.require_vehicle_num) || 1,
        load_price: String(order.load_price ?? ''),
        unload_price: String(order.unload_price ?? ''),
      },
      allowable_loss: String(order.allowable_loss ?? ''),
      load_unload: order.load_unload || null,
    },
    settlementType: order.settlement_type ?? '',
    settlementTime: order.settlement_time ?? '',
    priceType: type ?? priceType,
    prices: { ...prices, ...type && { [type]: String(order.transport_price ?? '') } },
  }
}

export const cargoSummary = (cargo?: CargoDraft): string =>
  cargo ? `${cargo.formData.goods_name}/${cargo.formData.require_vehicle_num}车` : ''

/** The price type alone doesn't count as content. */
export const hasContent = ({ load, unload, cargo, prices, settlementType, settlementTime }: RequestForm): boolean =>
  Boolean(load?.region || unload?.region || cargo || settlementType || settlementTime || prices.一口价 || prices.可议价)

export const findProblem = ({ load, unload, cargo, priceType, prices }: RequestForm): Problem | undefined => firstProblem([
  [!cargo, '请填写货物信息', '货物信息'],
  [!load?.region || !unload?.region, '请填写地址信息'],
  [!prices[priceType], '请填写价格', priceType],
])

function placeOf({ regionObj: { province, city, district, latitude, longitude }, addressDetail: address }: AddressDraft) {
  return { province, city, district, address, latitude, longitude }
}

/** The back end expects "150" as a number, and an empty text as null. */
const lossOf = (text: string) => text === '' ? null : Number.isNaN(Number(text)) ? text : Number(text)

/** The form must have passed `findProblem`. */
export function toRequest({ load, unload, cargo, priceType, prices, settlementType, settlementTime }: RequestForm, company: Id): NewTransportOrder {
  const [from, to] = [placeOf(load!), placeOf(unload!)]
  return {
    seller_org_id: company,
    seller_org_name: load!.nameValue,
    seller_org_phone: load!.phoneValue,
    start_address_details: fullAddress(from),
    start_address_json: JSON.stringify(from),
    end_address_details: fullAddress(to),
    end_address_json: JSON.stringify(to),
    buyer_org_name: unload!.nameValue,
    buyer_org_phone: unload!.phoneValue,
    ...cargo!.formData,
    allowable_loss: lossOf(cargo!.allowable_loss),
    load_unload: cargo!.load_unload || null,
    settlement_time: settlementTime,
    settlement_type: settlementType,
    transport_price_type: priceType,
    transport_price: prices[priceType],
  }
}

const shorten = (name = '') => name && `${name[0]}**`

/** The request without full names and phone numbers, for the analytics. */
export const withoutPersonalData = (request: NewTransportOrder): NewTransportOrder => ({
  ...request,
  seller_org_name: shorten(request.seller_org_name),
  seller_org_phone: maskPhoneNumber(request.seller_org_phone),
  buyer_org_name: shorten(request.buyer_org_name),
  buyer_org_phone: maskPhoneNumber(request.buyer_org_phone),
})
