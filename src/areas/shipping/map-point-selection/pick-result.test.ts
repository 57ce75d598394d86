/*
 * Compares the region fields of toMapPickResult with rows of address components, some with an
 * empty city or district. Since toMatchObject is used, other fields of the result, such as the
 * address, aren't compared.
 */
import { expect, it } from 'vitest'
import { toMapPickResult } from './pick-result'

it.each([
  [{ province: '天津市', city: '', district: '滨海新区', township: '新港街道' }, { city: '天津市', district: '滨海新区' }],
  [{ province: '广东省', city: '东莞市', district: '', township: '沙田镇' }, { city: '东莞市', district: '沙田镇' }],
  [{ province: '海南省', city: '三沙市', district: '' }, { city: '三沙市', district: '三沙市' }],
])('names province, city and district of %j', (addressComponent, area) => {
  expect(toMapPickResult({ latitude: 39, longitude: 117.8 }, { formatted_address: '港区', addressComponent })).toMatchObject({ province: addressComponent.province, ...area })
})
