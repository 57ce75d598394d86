import { readDevice, readStored } from '@/platform'

declare module '@/platform/storage' {
  interface PhoneValues {
    /** True once the user of an iPhone has agreed to the service agreement. */
    iosModel: boolean
  }
}

/** Only iPhones ask for consent inside the app; everywhere else it was given when the app was installed. */
export function hasPrivacyConsent(): boolean {
  return readDevice().os !== 'ios' || readStored('iosModel') === true
}
