import type { askPermission, readDevice } from './device'
import type { LocalFile, saveToAlbum } from './files'
import type { Push } from './push'
import type { scan } from './scanner'
import type { Wechat } from './wechat'

/** refused: no permission; missing: no such facility on this phone; failed: anything else. */
export class PlatformError extends Error {
  constructor(readonly code: 'refused' | 'missing' | 'failed', message: string = code, readonly nativeCode?: number) {
    super(message)
  }
}
export interface PhoneHost {
  app?: { versionCode: number; install(path: string): Promise<void>; setIcon(name: string): Promise<void> }
  login?: {                                       // the carrier's one-click login
    prepare(): Promise<void>
    open(style: object): Promise<LoginToken>
    phoneNumber(token: LoginToken): Promise<{ result: { res: { phoneNumber: string } } }>
    close(): void
  }
  wechat?: Wechat
  push?: Push
  pickPhotos?(most: number): Promise<LocalFile[]> // the app's own picker, Android 16 and later
  hasApp?(app: { android: string; ios: string }): Promise<boolean>
  instead?: Partial<{ readDevice: typeof readDevice; askPermission: typeof askPermission; saveToAlbum: typeof saveToAlbum; scan: typeof scan }>
}
export interface LoginToken { access_token: string; openid: string }
export declare const phone: Readonly<PhoneHost>
export declare function setPhone(host: PhoneHost): void   // once, before the app starts
