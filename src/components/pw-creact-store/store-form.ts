import type { BuyerCompanyRegistration } from '@/api/records/companies'
import type { SelfSupport } from '@/api/records/user'
import type { PickedRegion } from '@/blocks/forms/RegionPicker.vue'
import type { Problem } from '@/platform/problems'
import { firstProblem } from '@/platform/problems'
import type { MapCenterPickResult } from '@/utils/places'
import { regionOf } from '@/utils/places/whole-address'

export const newStore = () => ({
  self_support: '个人' as SelfSupport,
  /** For an individual business alone: whether it deals with persons or with enterprises. */
  main_business: true,
  company_name: '',
  /** Province, city and district in one, as the form shows them. */
  realityAddress: '',
  regionAddress: '',
  detailAddress: '',
  province: null as string | null,
  city: null as string | null,
  county: null as string | null,
  latitude: null as number | null,
  longitude: null as number | null,
})

export type StoreForm = ReturnType<typeof newStore>

const regionFields = (province: string, city: string, county: string) => ({
  province,
  city,
  county,
  realityAddress: regionOf({ province, city, district: county }),
  regionAddress: `${province},${city}`,
})

/** The point that was chosen on the map, and the detailed address, stay. */
export const fromRegion = ({ province, city, area }: PickedRegion) => regionFields(province.name, city.name, area.name)

export const fromPoint = ({ province = '', city = '', district = '', address = '', latitude, longitude }: MapCenterPickResult) =>
  ({ ...regionFields(province, city, district), detailAddress: address, latitude, longitude })

export const findStoreProblem = ({ company_name, realityAddress, detailAddress }: StoreForm): Problem | undefined => firstProblem([
  [!company_name.trim(), '请输入企业（煤厂）名称', '企业（煤厂）名称'],
  [!realityAddress, '请选择实际经营地址！', '经营地址'],
  [!detailAddress.trim(), '请输入详细地址！', '详细地址'],
])

const dealsWithPersons = ({ self_support, main_business }: StoreForm) => self_support === '个人' || (self_support === '个体工商户' && main_business)

export const toRegistration = (form: StoreForm): BuyerCompanyRegistration => ({
  company_name: form.company_name,
  main_business: dealsWithPersons(form) ? '主营个人业务' : '主营企业业务',
  self_support: form.self_support,
  ship_address: form.realityAddress,
  region_address: form.regionAddress,
  detail_address: form.detailAddress,
  province: form.province ?? undefined,
  city: form.city ?? undefined,
  county: form.county ?? undefined,
  latitude: form.latitude ?? undefined,
  longitude: form.longitude ?? undefined,
})
