import { expect, it } from 'vitest'
import { fromMap, fromRegion } from './operating-address'
import { findStoreFormProblem, newStore, storeToRegistration } from './store-form'

it.each([
  ['个人', false, '主营个人业务'],
  ['个体工商户', true, '主营个人业务'],
  ['个体工商户', false, '主营企业业务'],
  ['企业', true, '主营企业业务'],
] as const)('registers a store of the kind %s (with individuals: %s) as %s', (self_support, main_business, text) => {
  expect(storeToRegistration({ ...newStore(), self_support, main_business }).main_business).toBe(text)
})

it('reports what is missing, and keeps the point on the map when another region is chosen', () => {
  const form = newStore()
  const name = (name: string) => ({ name, code: '' })
  const region = fromRegion({ province: name('陕西省'), city: name('榆林市'), area: name('神木市') })
  expect(findStoreFormProblem(form)?.message).toBe('请输入企业（煤厂）名称')
  form.company_name = '神木温暖煤炭店'
  expect(findStoreFormProblem(form)?.message).toBe('请选择实际经营地址！')
  Object.assign(form, region)
  expect(findStoreFormProblem(form)?.message).toBe('请输入详细地址！')
  Object.assign(form, fromMap({ province: '山西省', city: '大同市', district: '云冈区', address: '煤炭物流园', latitude: 40, longitude: 113 }), region)
  expect(findStoreFormProblem(form)).toBeUndefined()
  expect(storeToRegistration(form)).toMatchObject({ ship_address: '陕西省榆林市神木市', region_address: '陕西省,榆林市', detail_address: '煤炭物流园', latitude: 40 })
})
