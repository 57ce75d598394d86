import { networkType, readDevice } from '@/platform'

let carrier = ''

const known = (text: string) => text || 'unknown'

/** Data about the phone for analytics. Each call reads it again, except for a carrier that is already known. */
const deviceInfo = {
  getPlatform: () => known(readDevice().os),
  getAppVersion: () => known(readDevice().appVersion),
  getAppId: () => known(readDevice().appId),
  getDeviceId: () => known(readDevice().id),
  getDeviceModel: () => known(readDevice().model),
  getOsName: () => known(readDevice().os),
  getOsVersion: () => known(readDevice().osVersion),
  getBrand: () => known(readDevice().brand),
  /** Empty if it isn't known. */
  getCarrier: () => carrier ||= readDevice().carrier,
  getNetworkType: () => networkType().then(known, () => 'unknown'),
}

export const useDeviceInfo = () => deviceInfo
