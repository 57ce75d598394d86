/*
 * Checks the order in which problems of an address are reported, and how a region or a place on
 * the map is turned into address fields.
 */
import { expect, it } from 'vitest'
import { findAddressProblem, toPlaceFields, toRegionFields } from './address-form'

// Each row mends the problem of the row before, so the next check comes to light, until the last
// row passes.
it.each([
  [{ buyer_org: ' ' }, '请输入收货人姓名'],
  [{ buyer_org: '郝春生' }, '请输入手机号码'],
  [{ buyer_org: '郝春生', buyer_phone: '1380000' }, '请输入有效手机号'],
  [{ buyer_org: '郝春生', buyer_phone: '138 0000 0003' }, '请选择所在地区'],
  [{ buyer_org: '郝春生', buyer_phone: '138 0000 0003', province: '河北省' }, '请输入详细地址'],
  [{ buyer_org: '郝春生', buyer_phone: '138 0000 0003', province: '河北省', address: '工业区12号' }, undefined],
])('%o: %s', (form, problem) => expect(findAddressProblem(form)?.message).toBe(problem))

it('drops the point on the map when another region is chosen', () => {
  const picked = { province: { name: '陕西省', code: '610000' }, city: { name: '西安市', code: '610100' }, area: { name: '雁塔区', code: '610113' } }
  const old = { province: '河北省', city: '唐山市', district: '路北区', latitude: 39.6, longitude: 118.2, address_json: '{}' }
  // Spread over the old address, the nulls replace its point on the map. Fields that were merely
  // left out would let it survive.
  const moved = { ...old, ...toRegionFields(picked, old) }
  expect(moved).toMatchObject({ province: '陕西省', city_code: '610100', latitude: null, longitude: null, address_json: null })
  // The region is now the same as the picked one, so the point isn't touched.
  expect(toRegionFields(picked, moved)).not.toHaveProperty('latitude')
})

it('derives the code of the province from a place on the map', () => {
  const region = { province: '内蒙古自治区', city: '鄂尔多斯市', district: '东胜区' }
  const place = { latitude: 39.6, longitude: 109.8, location: { lat: 39.6, lng: 109.8 }, name: '东方煤厂', address: '铁西路3号', ...region, cityid: '1506', adcode: '150602' }
  // The province's code comes from the district's: "150602" keeps its "15" and gets four zeros.
  expect(toPlaceFields(place)).toEqual({
    ...region,
    latitude: 39.6,
    longitude: 109.8,
    address_json: JSON.stringify(place),
    address: '铁西路3号',
    province_code: '150000',
    city_code: '1506',
    district_code: '150602',
  })
  // Without a street, the name of the region serves as the address.
  expect(toPlaceFields({ ...place, address: '' }).address).toBe('内蒙古自治区鄂尔多斯市东胜区')
})
