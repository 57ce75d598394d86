import { networkType, readDevice } from '@/platform'

let carrier = ''

const known = (text: string) => text || 'unknown'

/** What the analytics tell of the phone. Read afresh on each call, but for the carrier, which is slow to ask. */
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
