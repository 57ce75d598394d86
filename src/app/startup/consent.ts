import { readDevice, readStored } from '@/platform'

declare module '@/platform/storage' {
  interface PhoneValues {
    /** True once the user of a device with iOS has agreed to the service agreement. */
    iosModel: boolean
  }
}

/** Only devices with iOS ask for this consent inside the app. On all others it counts as given. */
export function hasPrivacyConsent(): boolean {
  return readDevice().os !== 'ios' || readStored('iosModel') === true
}
