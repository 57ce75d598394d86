import type { Problem } from '@/platform/problems'
import { firstProblem } from '@/platform/problems'
import { isMobileNumber } from '@/utils/text'
import type { MapPickResult } from '@/utils/places'
import { regionOf } from '@/utils/places/full-address'
import { buildFreightAddress } from '@/utils/trucking'

/** A place where coal is loaded or unloaded, and the driver's contact person there. */
export interface CargoPlace {
  name: string
  address: string
  /** A short name of the place, which the user types. */
  remark: string
  userName: string
  userPhone: string
  /** Province, city and district run together. */
  region: string
  province: string
  city: string
  district: string
  /** Empty if unknown. */
  latitude: number | ''
  longitude: number | ''
}

/** The labels for start and end. Forms for buyers say 装货地 and 卸货地, forms for shippers 发货地 and 收货地. */
export type PlaceLabel = '装货地' | '卸货地' | '发货地' | '收货地'

/** The label of the contact person: 装货人 for 装货地. */
export const contactAt = (label: PlaceLabel) => label.replace('地', '人')

export const blankPlace = (): CargoPlace =>
  ({ name: '', address: '', remark: '', userName: '', userPhone: '', region: '', province: '', city: '', district: '', latitude: '', longitude: '' })

/** Moves a place to a point on the map. The contact person stays the same. */
export function moveTo<Place extends CargoPlace>(place: Place, point: Partial<MapPickResult>): Place {
  const { province = '', city = '', district = '', address = '', latitude = '', longitude = '' } = point
  return {
    ...place,
    name: point.name || district || city || province,
    address,
    region: regionOf(point),
    province,
    city,
    district,
    latitude,
    longitude,
  }
}

/** With `isExact` the place also has to meet the requirements of the carriers' platform. */
export function findPlaceProblem(place: CargoPlace, label: PlaceLabel, isExact: boolean): Problem | undefined {
  const problem = firstProblem([
    [!place.name, '请选择地址', '地址'],
    [!place.remark, '请输入地址备注', '地址备注'],
    [!place.userName, `请输入${contactAt(label)}`, contactAt(label)],
    [!place.userPhone && (label === '发货地' || label === '收货地'), '请输入联系电话', '联系电话'],
    [!isMobileNumber(place.userPhone), '请输入正确的联系电话', '联系电话'],
  ])
  if (problem || !isExact)
    return problem
  try {
    buildFreightAddress(place, label)
  }
  catch (error) {
    return { message: (error as Error).message, field: '地址' }
  }
}
