import type { askPermission, networkType, openAppSettings, readDevice } from './device'
import type { LocalFile, saveToAlbum } from './files'
import type { Push } from './push'
import type { scan } from './scanner'
import type { Wechat } from './wechat'

/** refused: not allowed by the user or the phone; missing: not available on this phone; failed: anything else. */
export class PlatformError extends Error {
  constructor(readonly code: 'refused' | 'missing' | 'failed', message: string = code, readonly nativeCode?: number) {
    super(message)
  }
}

/**
 * Whether the user or the phone has refused permission. A native shell may throw a plain error with the same fields, so the class
 * isn't checked.
 */
export const wasRefused = (error: unknown): boolean => (error as Partial<PlatformError> | undefined)?.code === 'refused'

/** What the phone can do for the app. Except for `overrides`, a missing member means that this phone has no such facility. */
export interface PhoneHost {
  app?: { versionCode: number; install(path: string): Promise<void>; setIcon(name: string): Promise<void> }
  /** The carrier's one-click login. */
  login?: {
    /** Fails when this phone or network can't tell its number. */
    prepare(): Promise<void>
    /**
     * Opens the login page, which stays open after an attempt. Calling `open` again waits for the next attempt on the same page.
     * Fails with the `nativeCode` 30002 when the user prefers another number.
     */
    open(style: object): Promise<LoginToken>
    phoneNumber(token: LoginToken): Promise<{ result: { res: { phoneNumber: string } } }>
    close(): void
  }
  wechat?: Wechat
  push?: Push
  /** The app's own picker, Android 16 and later. */
  pickPhotos?(most: number): Promise<LocalFile[]>
  /** By the package name on Android and the link scheme on iOS. */
  hasApp?(app: { android: string; ios: string }): Promise<boolean>
  /** The phone's own functions, used instead of the browser's. */
  overrides?: Partial<{
    readDevice: typeof readDevice
    /** When the result changes, the shell dispatches "online" or "offline" on the window. */
    networkType: typeof networkType
    askPermission: typeof askPermission
    openAppSettings: typeof openAppSettings
    saveToAlbum: typeof saveToAlbum
    scan: typeof scan
  }>
}

export interface LoginToken { access_token: string; openid: string }

let host: PhoneHost | undefined

/** The phone that the app runs on: always the host that `setPhone` was called with last. */
export const phone: Readonly<PhoneHost> = new Proxy<PhoneHost>({}, {
  get: (_, name) => Reflect.get(host ?? {}, name),
  has: (_, name) => name in (host ?? {}),
})

declare global {
  interface Window {
    /** A native shell puts here what it can do, before the app starts. What it leaves out works as in a browser. */
    kalvoraHost?: PhoneHost
  }
}

export function setPhone(newHost: PhoneHost): void {
  host = newHost
}

export const phoneIsSet = () => host !== undefined
