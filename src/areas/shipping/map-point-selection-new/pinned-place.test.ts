/*
 * Follows a looked-up place through describe and pinAt into toMapCenterPickResult, checking that
 * the name isn't repeated in the address and that the pin's coordinates win.
 */
import { expect, it } from 'vitest'
import { describe as describePlace, pinAt, toMapCenterPickResult } from './pinned-place'

const pin = { latitude: 39.6, longitude: 109.78 }

it.each([
  ['铁西路3号', '东方煤厂', '铁西路3号东方煤厂'],
  ['铁西路3号东方煤厂', '东方煤厂', '铁西路3号东方煤厂'],
  ['东方煤厂', '东方煤厂', '东方煤厂'],
  ['铁西路3号', undefined, '铁西路3号'],
  [undefined, '东方煤厂', '东方煤厂'],
])('ends the address %s with the name %s', (address, name, whole) => {
  // The centre of 1, 1 must not show, because the place's own coordinates are spread over it.
  expect(toMapCenterPickResult(pinAt(pin, { address, name }), { latitude: 1, longitude: 1 })).toMatchObject({ ...pin, address: whole })
})

it('returns the position of the pin, not that of the building whose name it takes', () => {
  const known = {
    formatted_address: '铁西路3号',
    addressComponent: { province: '内蒙古自治区', city: '鄂尔多斯市', district: '东胜区', adcode: '150602' },
    aois: [{ name: '煤炭市场', location: '109.9,39.9' }],
    pois: [{ name: '地磅房', location: '109.8,39.8' }],
  }
  expect(toMapCenterPickResult(pinAt(pin, { ...describePlace(known) }), pin)).toEqual({
    ...pin,
    map_latitude: 39.6,
    map_longitude: 109.78,
    name: '煤炭市场',
    address: '铁西路3号煤炭市场',
    province: '内蒙古自治区',
    city: '鄂尔多斯市',
    district: '东胜区',
  })
  expect(describePlace({ ...known, aois: [] }).name).toBe('地磅房')
  // An empty address counts as containing an empty name, so no address is added.
  expect(toMapCenterPickResult({}, pin)).toEqual(pin)
})
