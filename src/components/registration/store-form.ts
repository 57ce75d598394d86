import type { BuyerCompanyRegistration } from '@/api/records/companies'
import type { SelfSupport } from '@/api/records/user'
import type { Problem } from '@/platform/problems'
import { firstProblem } from '@/platform/problems'

export const newStore = () => ({
  self_support: '个人' as SelfSupport,
  /** Only used for 个体工商户: whether its customers are individuals (true) or enterprises. */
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

export const findStoreFormProblem = ({ company_name, realityAddress, detailAddress }: StoreForm): Problem | undefined => firstProblem([
  [!company_name.trim(), '请输入企业（煤厂）名称', '企业（煤厂）名称'],
  [!realityAddress, '请选择实际经营地址！', '经营地址'],
  [!detailAddress.trim(), '请输入详细地址！', '详细地址'],
])

const servesIndividuals = ({ self_support, main_business }: StoreForm) => self_support === '个人' || (self_support === '个体工商户' && main_business)

export const storeToRegistration = (form: StoreForm): BuyerCompanyRegistration => ({
  company_name: form.company_name,
  main_business: servesIndividuals(form) ? '主营个人业务' : '主营企业业务',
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
