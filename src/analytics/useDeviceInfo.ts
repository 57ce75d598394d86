import { networkType, readDevice } from '@/platform'

let carrier = ''

const known = (text: string) => text || 'unknown'

/** Data about the phone for analytics. Read again on each call, except for the carrier, which takes long to read. */
const deviceInfo = {
  getPlatform: () => known(readDevice().os),
  getAppVersion: () => known(readDevice().appVersion),
  getAppId: () => known(readDevice().appId),
  getDeviceId: () => known(readDevice().id),
  getDeviceModel: () => known(readDevice().model),
  getOsName: () => known(readDevice().os),
  getOsVersion: () => known(readDevice().osVersion),
  getBrand: () => known(readDevice().brand),
  /** Empty when there is none. */
  getCarrier: () => carrier ||= readDevice().carrier,
  getNetworkType: () => networkType().then(known, () => 'unknown'),
}

export const useDeviceInfo = () => deviceInfo
