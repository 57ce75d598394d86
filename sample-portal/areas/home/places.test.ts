import { expect, it } from 'vitest'
import { mines } from '../coal/mines'
import { describe as describePoint, search } from './places'
import { districtAt } from '../../map/geography'

it.each([
  [109.785, 39.604, '康巴什区'],
  [110.5, 38.84, '神木市'],
  [111.9, 39.45, '偏关县'],
  [121.47, 31.23, '黄浦区'],
  [93.5, 42.83, '伊州区'],
])('knows the district around %f, %f', (longitude, latitude, name) => {
  expect(districtAt({ longitude, latitude }).name).toBe(name)
})

it('names the nearest place first', () => {
  const mine = mines.all()[0]!
  const { regeocode } = describePoint(mine)
  expect(regeocode.pois![0]).toMatchObject({ name: mine.short_name })
  expect(regeocode.addressComponent).toMatchObject({ province: mine.province, city: mine.city })
})

it('finds mines, districts and places around a town', () => {
  const mine = mines.all()[0]!
  expect(search(mine.short_name)[0]).toMatchObject({ name: mine.short_name, cityname: mine.city })
  expect(search('榆林市榆阳区')[0]).toMatchObject({ name: '榆阳区', pname: '陕西省' })
  const [everywhere, ...hotels] = search('神木宾馆')
  expect(everywhere!.location, 'a word for many places has no location').toBeUndefined()
  expect(hotels.every(hotel => hotel.adname === '神木市' && hotel.location)).toBe(true)
  expect(search('  ')).toEqual([])
})
