import type { DeliveryAddress } from '@/api/records/addresses'
import type { PickedRegion } from '@/blocks/forms/RegionPicker.vue'
import type { Problem } from '@/platform/problems'
import { firstProblem } from '@/platform/problems'
import { withRegion } from '@/utils/buying'
import type { MapPickResult } from '@/utils/places'
import { isMobileNumber, removeWhitespace } from '@/utils/text'

declare module '@/platform/events' {
  interface AppEvents {
    /** One of the user's addresses was added or changed. */
    'shipping-address': void
    /** The place that was chosen on the map for the address form. */
    'chooseAddress': MapPickResult
  }
}

export type AddressForm = Partial<DeliveryAddress>

/** The first problem, from top to bottom. Spaces between the digits of a phone number are allowed. */
export const findAddressProblem = (form: AddressForm): Problem | undefined => firstProblem([
  [!form.buyer_org?.trim(), '请输入收货人姓名', '收货人姓名：'],
  [!form.buyer_phone, '请输入手机号码', '手机号码：'],
  [!isMobileNumber(removeWhitespace(form.buyer_phone ?? '')), '请输入有效手机号', '手机号码：'],
  [!withRegion(form).region, '请选择所在地区', '所在地区：'],
  [!form.address?.trim(), '请输入详细地址', '详细地址：'],
])

/**
 * These fields are always saved together, as they describe one place: the street lies in the town, and the point on the map in
 * the street.
 */
export const placeFields = [
  'province',
  'city',
  'district',
  'province_code',
  'city_code',
  'district_code',
  'address',
  'latitude',
  'longitude',
  'address_json',
] as const satisfies (keyof DeliveryAddress)[]

/** The address as the back end expects it. An unknown point on the map becomes null, so that it replaces an old one. */
export const toAddress = (form: AddressForm): AddressForm => ({
  ...form,
  default_address: Boolean(form.default_address),
  latitude: form.latitude ?? null,
  longitude: form.longitude ?? null,
  address_json: form.address_json ?? null,
})

/**
 * If another region is chosen, the old point on the map is dropped: otherwise trucks would be shown on their way to the old
 * place.
 */
export function toRegionFields({ province, city, area }: PickedRegion, form: AddressForm): AddressForm {
  const isSame = form.province === province.name && form.city === city.name && form.district === area.name
  return {
    province: province.name,
    city: city.name,
    district: area.name,
    province_code: province.code,
    city_code: city.code,
    district_code: area.code,
    ...!isSame && { latitude: null, longitude: null, address_json: null },
  }
}

export function toPlaceFields(place: MapPickResult): AddressForm {
  const { location, province, city, district, cityid, adcode } = place
  return {
    longitude: location.lng,
    latitude: location.lat,
    address_json: JSON.stringify(place),
    province,
    city,
    district,
    address: place.address || withRegion({ province, city, district }).region,
    // The map service doesn't return the province's code, which begins with the same two digits as the district's.
    province_code: adcode && `${adcode.slice(0, 2)}0000`,
    city_code: cityid,
    district_code: adcode,
  }
}
