/*
 * Checks that changes are found by comparing the form with the company as it was loaded, and that
 * they carry the back end's field names.
 */
import { expect, it } from 'vitest'
import type { CompanyWithMaterial } from '@/api/records/companies'
import { findChanges, readForm } from './company-form'

it('tells what was changed, and nothing that another phone may have changed meanwhile', () => {
  const company = {
    id: 7,
    company_name: '沙圪澜煤炭',
    self_support: '个人',
    main_business: '主营个人业务',
    province: '陕西省',
    city: '榆林市',
    district: '神木市',
  } satisfies CompanyWithMaterial
  const form = readForm(company)
  expect(findChanges(company, form)).toEqual({})
  // The name is compared and sent without the blanks around it, and the first logo path becomes
  // `head_pic`.
  expect(findChanges(company, { ...form, custname: ' 吕经理 ', logo: ['logo.png'] })).toEqual({ custname: '吕经理', head_pic: 'logo.png' })
  // A new county also changes the derived `ship_address`, but not `region_address`, which consists
  // of province and city.
  expect(findChanges(company, { ...form, county: '府谷县' })).toEqual({ county: '府谷县', ship_address: '陕西省榆林市府谷县' })
  // Sent by a try without an answer, and taken back.
  expect(findChanges(company, form, { custname: '吕经理' })).toEqual({ custname: '' })
})
