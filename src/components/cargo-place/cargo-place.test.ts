import { expect, it } from 'vitest'
import type { CargoPlace } from './cargo-place'
import { blankPlace, findPlaceProblem, moveTo } from './cargo-place'

const known = { ...blankPlace(), remark: '南门', userName: '周启明', userPhone: '13800000003' }

it('moves to a point, which may have no name, and keeps the contact person', () => {
  const point = { province: '陕西省', city: '榆林市', district: '榆阳区', address: '物流园', latitude: 38.2, longitude: 109.7 }
  expect(moveTo(known, { ...point, name: '煤台' })).toMatchObject({ ...known, ...point, name: '煤台', region: '陕西省榆林市榆阳区' })
  expect(moveTo(known, point).name).toBe('榆阳区')
  expect(moveTo(known, { ...point, district: '' }).name).toBe('榆林市')
  expect(moveTo({ ...known, ...point }, { name: '别处' })).toMatchObject({ name: '别处', region: '', address: '', latitude: '' })
})

it.each<[Partial<CargoPlace>, string | undefined, string | undefined]>([
  [{ name: '' }, '请选择地址', '请选择地址'],
  [{ remark: '' }, '请输入地址备注', '请输入地址备注'],
  [{ userName: '' }, '请输入卸货人', '请输入卸货人'],
  [{ userPhone: '1380000' }, '请输入正确的联系电话', '请输入正确的联系电话'],
  [{}, undefined, '卸货地坐标无效，请重新选点'],
  [{ latitude: 38.2, longitude: 109.7 }, undefined, '请补全卸货地地址及省市区'],
  [{ latitude: 38.2, longitude: 109.7, address: '物流园', province: '陕西省', city: '榆林市', district: '榆阳区' }, undefined, undefined],
])('%j lacks "%s", for the carriers\' platform "%s"', (more, problem, exactly) => {
  const place = { ...known, name: '煤台', ...more }
  expect([false, true].map(isExact => findPlaceProblem(place, '卸货地', isExact)?.message)).toEqual([problem, exactly])
})
