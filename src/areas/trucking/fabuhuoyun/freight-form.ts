import type { BuyerCompany } from '@/api/records/user'
import type { Problem } from '@/platform/problems'
import { firstProblem } from '@/platform/problems'
import type { ChosenLocation, MapPickResult } from '@/utils/places'
import { fullAddress } from '@/utils/places/full-address'
import { isMobileNumber } from '@/utils/text'

export const newForm = (company?: BuyerCompany) => ({
  buyer_org_name: '',
  buyer_org_phone: '',
  seller_org_name: company?.company_name ?? '',
  seller_org_phone: company?.phone ?? '',
  end_address: '',
  end_address_details: '',
  start_address: '',
  start_address_details: '',
  goods_name: '',
  require_vehicle_num: '',
  transport_price: '',
})

/** The form fields of the start or destination, from a point on the map. */
export function placeFields(end: 'start' | 'end', point: MapPickResult | ChosenLocation) {
  const { city, province, district, name } = point
  return { [`${end}_address`]: city || province || district || name, [`${end}_address_details`]: fullAddress(point) || name }
}

export const findProblem = (form: ReturnType<typeof newForm>): Problem | undefined => firstProblem([
  [!form.start_address, '请重新选出发地', '出发地'],
  [!form.seller_org_name, '请重新填写发货人', '发货人'],
  [!form.seller_org_phone, '请重填发货人手机号', '发货人手机号'],
  [!isMobileNumber(form.seller_org_phone), '请填正确的手机号', '发货人手机号'],
  [!form.end_address, '请重新选择目的地', '目的地'],
  [!form.transport_price, '请输入运输费', '运输费'],
  [!form.goods_name, '请输入货物名称', '货物名称'],
  [!form.require_vehicle_num, '请输入共需车辆', '共需车辆'],
])
