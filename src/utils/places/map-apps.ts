import type { Device, Point } from '@/platform'

export interface Destination extends Point { name: string }

interface MapApp {
  text: string
  /** The package name on Android and the URL scheme on iOS, to check whether it is installed. Missing for the app that is part of iOS. */
  installed?: { android: string; ios: string }
  link(to: Destination, device: Pick<Device, 'os' | 'appId'>): string
}

const encode = encodeURIComponent

/** Navigation apps, in the order in which they are offered. */
export const mapApps: MapApp[] = [
  {
    text: '百度地图',
    installed: { android: 'com.baidu.BaiduMap', ios: 'baidumap://' },
    link: ({ latitude, longitude, name }, { appId }) =>
      `baidumap://map/marker?location=${latitude},${longitude}&title=${encode(name)}&content=${encode(name)}&coord_type=gcj02&src=${encode(appId)}`,
  },
  {
    text: '高德地图',
    installed: { android: 'com.autonavi.minimap', ios: 'iosamap://' },
    link: ({ latitude, longitude, name }, { os }) =>
      `${os === 'ios' ? 'iosamap' : 'androidamap'}://viewMap?sourceApplication=Kalvora&poiname=${encode(name)}&lat=${latitude}&lon=${longitude}`,
  },
  {
    text: '腾讯地图',
    installed: { android: 'com.tencent.map', ios: 'qqmap://' },
    link: ({ latitude, longitude, name }) =>
      `qqmap://map/marker?marker=coord:${latitude},${longitude};title:${encode(name)};&referer=Kalvora`,
  },
  {
    text: '苹果地图',
    link: ({ latitude, longitude }) => `https://maps.apple.com/maps?daddr=${latitude},${longitude}`,
  },
]
