/*
 * Turns a company record into an editable form, checks the form, and turns it into the fields that
 * the back end expects. The names differ between the two sides: the record's `district` is the
 * form's `county`, and `head_pic` is a list with at most one path. A field that is added to the
 * form therefore has to be considered in both conversions.
 */
import type { CompanyWithMaterial } from '@/api/records/companies'
import type { Problem } from '@/platform/problems'
import { firstProblem } from '@/platform/problems'
import { regionOf } from '@/utils/places/full-address'
import { inputMaxLength } from '@/utils/text'

/** What the owner of a company can change without uploading its documents again. */
export interface CompanyForm {
  company_name: string
  custname: string
  detail_address: string
  /** Media paths: one logo, or none. */
  logo: string[]
  province: string
  city: string
  county: string
}

/**
 * Optional values that are missing become empty strings or an empty list, so the checks can call
 * `trim` on them.
 */
export const readForm = (company: CompanyWithMaterial): CompanyForm => ({
  company_name: company.company_name,
  custname: company.custname ?? '',
  detail_address: company.detail_address ?? '',
  logo: company.head_pic ? [company.head_pic] : [],
  province: company.province ?? '',
  city: company.city ?? '',
  county: company.district ?? '',
})

export const formRegion = ({ province, city, county }: CompanyForm): string => regionOf({ province, city, district: county })

/**
 * The order of the rows decides which problem is reported if there are several. The length is
 * measured before trimming, so blanks at the ends count towards the limit.
 */
export const findFormProblem = (form: CompanyForm): Problem | undefined => firstProblem([
  [!form.company_name.trim(), '请输入企业（煤厂）名称', '企业（煤厂）名称'],
  [form.company_name.length > inputMaxLength, `名称不能超过${inputMaxLength}个字`, '企业（煤厂）名称'],
  [!form.custname.trim(), '请输入联系人姓名', '联系人姓名'],
  [!formRegion(form), '请选择实际经营地址！', '经营地址'],
  [!form.detail_address.trim(), '请输入详细地址！', '详细地址'],
])

/** The form with the back end's field names. */
export const fieldsOf = ({ logo, ...form }: CompanyForm) => ({
  ...form,
  company_name: form.company_name.trim(),
  custname: form.custname.trim(),
  head_pic: logo[0] ?? '',
  ship_address: formRegion({ logo, ...form }),
  region_address: `${form.province},${form.city}`,
})
