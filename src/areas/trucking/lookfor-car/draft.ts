import type { DictionaryEntry } from '@/api/records/dictionaries'
import type { TransportOrder, TransportPlace, TransportPriceType } from '@/api/records/trucking'
import type { StoredValues } from '@/platform'
import { readDraft, removeStored, writeDraft } from '@/platform'
import { readJsonQuery } from '@/platform/address'
import { regionOf, withoutRegion } from '@/utils/places/whole-address'

/**
 * The request for lorries that is being filled in. Each page writes its part as soon as it is confirmed, so it outlives them
 * and the app, until it is published or dropped.
 */
interface RequestDraft {
  cargoInformation: CargoDraft
  /** Where lorries load, and where they unload. */
  unload1: AddressDraft
  unload2: AddressDraft
  /** The price as typed, of whichever kind. */
  transport_price: string
  transport_price_type: TransportPriceType
  /** What stands beside the other kind. */
  other_price: string
  settlementType: string
  settlementTime: string
}

declare module '@/platform/storage' {
  interface StoredValues extends RequestDraft {}
}

declare module '@/platform/events' {
  /** A part of the request was confirmed, and is stored. */
  interface AppEvents {
    cargoInfo: CargoInfo
    unload1: ConfirmedPlace
    unload2: ConfirmedPlace
  }
}

/** Where lorries load, or where they unload, with whom to ask for there. */
export type ConfirmedPlace = TransportPlace & Partial<Pick<TransportOrder, 'seller_org_name' | 'seller_org_phone' | 'buyer_org_name' | 'buyer_org_phone'>>

export interface AddressDraft {
  type?: '装货' | '卸货'
  /** Province, city and district run together. */
  region: string
  /** The rest of the address. */
  addressDetail: string
  /** Codes of the region, where it was chosen from the list. */
  areaCode?: string[]
  nameValue: string
  phoneValue: string
  regionObj: ConfirmedPlace
}

export interface CargoDraft {
  formData: {
    goods_name: string
    require_vehicle_num: number
    /** Whole yuan per lorry, as typed. */
    load_price: string
    unload_price: string
  }
  /** Empty when nothing was chosen. */
  allowable_loss: string
  load_unload: string | null
  /** The choices, and by its place the one that was taken. Values count; places are for versions of the app that go by them. */
  hsrList?: Choice[]
  hsrIndex?: number | null
  hsrShow?: boolean
  hsrData?: string
  zxpdList?: Choice[]
  zxpdIndex?: number | null
}

type Choice = Pick<DictionaryEntry, 'dictionary_name'>

/** The cargo as a request tells of it. */
export type CargoInfo = CargoDraft['formData'] & Pick<TransportOrder, 'allowable_loss' | 'load_unload'>

const keys = ['cargoInformation', 'unload1', 'unload2', 'transport_price', 'transport_price_type', 'other_price', 'settlementType', 'settlementTime'] as const

export const readRequestDraft = (): Partial<RequestDraft> => Object.fromEntries(keys.map(key => [key, readDraft(key)]))

/** What somebody else began goes whole. */
export function keepInDraft<Key extends typeof keys[number]>(key: Key, value: StoredValues[Key]): void {
  keys.filter(one => readDraft(one) === undefined).forEach(removeStored)
  writeDraft(key, value)
}

export const dropRequestDraft = (): void => keys.forEach(removeStored)

// ---- Cargo

/** "150" is a number to the back end, and nothing is null. */
const lossOf = (text: string) => text === '' ? null : Number.isNaN(Number(text)) ? text : Number(text)

export const toCargoInfo = ({ formData, allowable_loss, load_unload }: CargoDraft): CargoInfo =>
  ({ ...formData, allowable_loss: lossOf(allowable_loss), load_unload: load_unload || null })

const placeIn = (names: readonly string[], name?: string | null) => names.includes(name!) ? names.indexOf(name!) : null
const toChoices = (names: readonly string[]): Choice[] => names.map(dictionary_name => ({ dictionary_name }))

/** The fifth choice stands for any other loss, whatever its name. */
export const isTypedLoss = (losses: readonly string[], loss: string | undefined) => loss !== undefined && loss === losses[4]

/** What was chosen among these; without them, as it was stored before. */
export function withChoices(cargo: CargoDraft, losses: readonly string[], loss: string | undefined, queues: readonly string[]): CargoDraft {
  const isTyped = isTypedLoss(losses, loss)
  return {
    ...cargo,
    load_unload: cargo.load_unload || null,
    ...losses.length && { hsrList: toChoices(losses), hsrIndex: placeIn(losses, loss), hsrShow: isTyped, hsrData: isTyped ? cargo.allowable_loss : '' },
    ...queues.length && { zxpdList: toChoices(queues), zxpdIndex: placeIn(queues, cargo.load_unload) },
  }
}

// ---- Places

/** The address may have been typed, or copied, together with the region that was chosen since. */
export function confirmPlace(type: '装货' | '卸货', place: AddressDraft): AddressDraft {
  const { nameValue, phoneValue, regionObj: { province, city, district, latitude, longitude } } = place
  const address = withoutRegion(place.addressDetail.trim(), { province, city, district })
  const people = type === '装货'
    ? { seller_org_name: nameValue, seller_org_phone: phoneValue }
    : { buyer_org_name: nameValue, buyer_org_phone: phoneValue }
  return { ...place, type, addressDetail: address, regionObj: { province, city, district, address, latitude, longitude, ...people } }
}

function toAddress(json: string | undefined, details = '', nameValue = '', phoneValue = ''): AddressDraft {
  const { province = '', city = '', district = '', latitude, longitude } = readJsonQuery<TransportPlace>(json) ?? {}
  const place = { province, city, district }
  const addressDetail = withoutRegion(details, place)
  return { region: regionOf(place), addressDetail, nameValue, phoneValue, regionObj: { ...place, address: addressDetail, latitude, longitude } }
}

/** An earlier request, to be made once more. */
export function draftOf(order: TransportOrder): Partial<RequestDraft> {
  return {
    unload1: toAddress(order.start_address_json, order.start_address_details, order.seller_org_name, order.seller_org_phone),
    unload2: toAddress(order.end_address_json, order.end_address_details, order.buyer_org_name, order.buyer_org_phone),
    cargoInformation: {
      formData: {
        goods_name: order.goods_name,
        require_vehicle_num: order.require_vehicle_num,
        load_price: String(order.load_price ?? ''),
        unload_price: String(order.unload_price ?? ''),
      },
      allowable_loss: String(order.allowable_loss ?? ''),
      load_unload: order.load_unload ?? null,
      hsrIndex: Math.max(0, [0, 100, 150].indexOf(Number(order.allowable_loss))),
      zxpdIndex: Math.max(0, ['秒装秒卸', '半天左右装走', '一天', '一天以上'].indexOf(order.load_unload!)),
    },
    settlementType: order.settlement_type ?? '',
    settlementTime: order.settlement_time ?? '',
    transport_price_type: order.transport_price_type,
    transport_price: order.transport_price_type ? String(order.transport_price ?? '') : '',
  }
}
