import { expect, it } from 'vitest'
import { fromMap, fromRegion } from './operating-address'

it('keeps the point on the map and the typed address when another region is chosen', () => {
  const onMap = fromMap({ province: '山西省', city: '大同市', district: '云冈区', address: '口泉乡1号', latitude: 40, longitude: 113 })
  const region = { province: { name: '陕西省', code: '61' }, city: { name: '榆林市', code: '6108' }, area: { name: '榆阳区', code: '610802' } }
  expect({ ...onMap, ...fromRegion(region) }).toEqual({
    realityAddress: '陕西省榆林市榆阳区',
    regionAddress: '陕西省,榆林市',
    detailAddress: '口泉乡1号',
    province: '陕西省',
    city: '榆林市',
    county: '榆阳区',
    province_code: '61',
    city_code: '6108',
    latitude: 40,
    longitude: 113,
  })
})
