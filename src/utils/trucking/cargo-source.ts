import type { ZurAddress, ZurParty } from '@/api/records/trucking'
import { FormError } from '@/platform/problems'
import { metresBetween } from '../places/place-list'
import { SettlementTonsRule } from './codes'

/** What the carriers' platform accepts as a load. Each check throws an error with a message for the user. */

/** A place of loading or unloading, as in the forms. */
export interface FreightPlace {
  userName?: string
  userPhone?: string
  remark?: string
  address?: string
  province?: string
  city?: string
  district?: string
  latitude?: string | number
  longitude?: string | number
}

const textOf = (value: unknown) => String(value ?? '').trim()

/** Zero counts as missing: no truck loads on the equator or the prime meridian. */
const isDegree = (value: number, limit: number) => value !== 0 && Math.abs(value) <= limit

export function buildFreightAddress(place: FreightPlace, label: string): ZurAddress {
  const [lat, lon] = [Number(place.latitude ?? 0), Number(place.longitude ?? 0)]
  if (!isDegree(lat, 90) || !isDegree(lon, 180))
    throw new FormError(`${label}坐标无效，请重新选点`, label)
  const built: ZurAddress = {
    name: textOf(place.userName),
    tel: textOf(place.userPhone),
    addressSimple: textOf(place.remark),
    addressDetail: textOf(place.address),
    provinceName: textOf(place.province),
    cityName: textOf(place.city),
    areaName: textOf(place.district),
    lat,
    lon,
  }
  const { name, tel, addressSimple, addressDetail, provinceName, cityName, areaName } = built
  if (![provinceName, cityName, areaName, addressDetail, addressSimple].every(Boolean))
    throw new FormError(`请补全${label}地址及省市区`, label)
  if (!name || name.length > 20 || !/^1\d{10}$/.test(tel))
    throw new FormError(`请核对${label}联系人和手机号`, label)
  if (addressSimple.length > 50 || addressDetail.length > 100)
    throw new FormError(`${label}地址过长`, label)
  return built
}

export function validatePartyIdentity(party: ZurParty, label: string): void {
  const isEnterprise = party.type === 1
  const [name, code] = [textOf(party.name), textOf(party.code).toUpperCase()]
  if (!name || name.length > (isEnterprise ? 100 : 20))
    throw new Error(`请填写正确的${label}名称`)
  if (!(isEnterprise ? /^[0-9A-Z]{18}$/ : /^\d{17}[\dX]$/).test(code))
    throw new Error(`请填写正确的${label}${isEnterprise ? '信用代码' : '身份证号'}`)
}

/** The shipper, from the company's contract with the platform. */
export function buildShipperEnterprise(customer?: { company_name?: string | null; credit_code?: string | null } | null): ZurParty {
  const party = { type: 1, name: textOf(customer?.company_name), code: textOf(customer?.credit_code).toUpperCase() }
  try {
    validatePartyIdentity(party, '货主企业')
  }
  catch {
    throw new Error('货主企业资料不完整，请联系工作人员完善企业名称和信用代码')
  }
  return party
}

/** Checks the distance in a straight line. */
export function assertMinimumHaulDistance(from: Pick<ZurAddress, 'lat' | 'lon'>, to: Pick<ZurAddress, 'lat' | 'lon'>): void {
  const metres = metresBetween({ latitude: from.lat, longitude: from.lon }, { latitude: to.lat, longitude: to.lon })
  if (metres + 0.01 < 2000)
    throw new FormError('发货地与收货地直线距离不能小于2公里', '发货地')
}

export function settlementModeCode(label: string | undefined): number {
  const rule = Object.entries(SettlementTonsRule).find(([name]) => name === label)
  if (!rule)
    throw new FormError('请选择结算方式', '结算方式')
  return rule[1]
}

/** Accepts two decimals at most. Also used for tons. */
export function parseMoneyAmount(value: unknown, label: string, allowZero = false): number {
  const text = textOf(value)
  const amount = /^\d+(?:\.\d{1,2})?$/.test(text) ? Number(text) : Number.NaN
  if (!Number.isFinite(amount) || (amount === 0 && !allowZero))
    throw new FormError(`${label}须为${allowZero ? '非负数' : '正数'}且最多两位小数`, label)
  return amount
}

export const parseOptionalMoneyAmount = (value: unknown, label: string): number | null =>
  textOf(value) ? parseMoneyAmount(value, label, true) : null

/** A number for a new load. While the result of a request is unknown, another try uses the same number. */
export const newSourceNo = (): string => `KLV${Date.now()}${Math.random().toString(36).slice(2, 6)}`
