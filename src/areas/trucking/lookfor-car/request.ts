import type { NewTransportOrder, TransportPriceType } from '@/api/records/trucking'
import type { Id } from '@/api/types'
import { wholeAddress } from '@/utils/places/whole-address'
import { maskPhoneNumber } from '@/utils/text'
import type { AddressDraft, CargoDraft } from './draft'
import { toCargoInfo } from './draft'

export interface RequestForm {
  load?: AddressDraft
  unload?: AddressDraft
  cargo?: CargoDraft
  priceType: TransportPriceType
  /** What stands in each of the two fields; that of the chosen kind counts. */
  prices: Record<TransportPriceType, string>
  settlementType: string
  settlementTime: string
}

export const newForm = (): RequestForm => ({ priceType: '一口价', prices: { 一口价: '', 可议价: '' }, settlementType: '', settlementTime: '' })

export const cargoSummary = (cargo?: CargoDraft): string =>
  cargo ? `${cargo.formData.goods_name}/${cargo.formData.require_vehicle_num}车` : ''

/** How the price is agreed on says nothing yet. */
export const hasContent = ({ load, unload, cargo, prices, settlementType, settlementTime }: RequestForm): boolean =>
  Boolean(load?.region || unload?.region || cargo || settlementType || settlementTime || prices.一口价 || prices.可议价)

export function findProblem({ load, unload, cargo, priceType, prices }: RequestForm): string | undefined {
  if (!cargo)
    return '请填写货物信息'
  if (!load?.region || !unload?.region)
    return '请填写地址信息'
  if (!prices[priceType])
    return '请填写价格'
}

function placeOf({ regionObj: { province, city, district, latitude, longitude }, addressDetail: address }: AddressDraft) {
  return { province, city, district, address, latitude, longitude }
}

/** Of a form without problems. */
export function toRequest({ load, unload, cargo, priceType, prices, settlementType, settlementTime }: RequestForm, company: Id): NewTransportOrder {
  const [from, to] = [placeOf(load!), placeOf(unload!)]
  return {
    seller_org_id: company,
    seller_org_name: load!.nameValue,
    seller_org_phone: load!.phoneValue,
    start_address_details: wholeAddress(from),
    start_address_json: JSON.stringify(from),
    end_address_details: wholeAddress(to),
    end_address_json: JSON.stringify(to),
    buyer_org_name: unload!.nameValue,
    buyer_org_phone: unload!.phoneValue,
    ...toCargoInfo(cargo!),
    settlement_time: settlementTime,
    settlement_type: settlementType,
    transport_price_type: priceType,
    transport_price: prices[priceType],
  }
}

const shorten = (name = '') => name && `${name[0]}**`

/** For the analytics, which learn nobody's name or number. */
export const withoutPeople = (request: NewTransportOrder): NewTransportOrder => ({
  ...request,
  seller_org_name: shorten(request.seller_org_name),
  seller_org_phone: maskPhoneNumber(request.seller_org_phone),
  buyer_org_name: shorten(request.buyer_org_name),
  buyer_org_phone: maskPhoneNumber(request.buyer_org_phone),
})
