import { expect, it } from 'vitest'
import { mapApps } from './map-apps'
import { distanceText, listFound, metresBetween, readPoint } from './place-list'
import { fullAddress, namedRegion, regionOf } from './full-address'

it('reads a point only from two coordinates on earth', () => {
  expect(readPoint('39.608', 109.781)).toEqual({ latitude: 39.608, longitude: 109.781 })
  for (const [latitude, longitude] of [['', ''], [undefined, '109'], [null, 109], [95, 109], [39, 181], [0, 0], ['abc', '1']])
    expect(readPoint(latitude, longitude)).toBeUndefined()
})

it('lists the found places that a map can show', () => {
  const empty = [] as unknown as string // what the map service writes for no text
  expect(listFound([
    { name: '大柳塔煤矿', address: empty, pname: '陕西省', cityname: '榆林市', adname: '神木市', location: '110.21,39.28' },
    { name: '神木市', location: empty },
    { name: '神木线' },
  ])).toEqual([
    { name: '大柳塔煤矿', address: '', province: '陕西省', city: '榆林市', district: '神木市', location: { lng: '110.21', lat: '39.28' } },
  ])
})

it.each([
  [{ province: '天津市', city: [], district: '滨海新区', township: '新港街道' }, ['天津市', '滨海新区'], '天津市滨海新区'],
  [{ province: '广东省', city: '东莞市', district: [], township: '沙田镇' }, ['东莞市', '沙田镇'], '广东省东莞市沙田镇'],
  [{ province: '海南省', city: '三沙市', district: [] }, ['三沙市', '三沙市'], '海南省三沙市'],
])('names province, city and district of %j', (found, [city, district], text) => {
  const region = namedRegion(found)
  expect(region).toEqual({ province: found.province, city, district })
  expect(regionOf(region)).toBe(text)
})

it.each([
  ['安泰路67号'],
  ['昆都仑区安泰路67号'],
  ['内蒙古自治区包头市昆都仑区安泰路67号'],
  ['内蒙古自治区包头市', ''],
  [undefined, ''],
])('names the region of "%s" once', (address, rest = '安泰路67号') =>
  expect(fullAddress({ province: '内蒙古自治区', city: '包头市', district: '昆都仑区', address })).toBe(`内蒙古自治区包头市昆都仑区${rest}`))

it('says distances as people do', () => {
  expect(metresBetween({ latitude: 39.608, longitude: 109.781 }, { latitude: 38.841, longitude: 110.498 })).toBeCloseTo(105_300, -3)
  expect([0, 47, 994, 996, 1249, 9949, 9951, 105_300].map(distanceText))
    .toEqual(['10米', '50米', '990米', '1.0公里', '1.2公里', '9.9公里', '10公里', '105公里'])
})

it('hands a place to each map app in the app\'s own form, whatever the name holds', () => {
  const place = { latitude: 40.1, longitude: 110.2, name: '东方&西方;煤厂' }
  const name = '%E4%B8%9C%E6%96%B9%26%E8%A5%BF%E6%96%B9%3B%E7%85%A4%E5%8E%82'
  const links = (os: 'android' | 'ios') => Object.fromEntries(mapApps.map(({ text, link }) => [text, link(place, { os, appId: 'kalvora' })]))
  expect(links('android')).toEqual({
    百度地图: `baidumap://map/marker?location=40.1,110.2&title=${name}&content=${name}&coord_type=gcj02&src=kalvora`,
    高德地图: `androidamap://viewMap?sourceApplication=Kalvora&poiname=${name}&lat=40.1&lon=110.2`,
    腾讯地图: `qqmap://map/marker?marker=coord:40.1,110.2;title:${name};&referer=Kalvora`,
    苹果地图: 'https://maps.apple.com/maps?daddr=40.1,110.2',
  })
  expect(links('ios').高德地图).toContain('iosamap://viewMap?')
})
