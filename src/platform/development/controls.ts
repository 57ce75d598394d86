import type { RecordedEvent } from '../analytics'
import { recordedEvents } from '../analytics'
import { handOverLaunchArguments } from '../device'
import { setForeground } from '../foreground'
import type { PushMessage } from '../push'
import { deliver } from './push'
import type { PhoneSettings } from './settings'
import { settings } from './settings'

/**
 * What the journeys (tests in a browser) can read and change on the phone, as `window.kalvoraPhone`. The panel offers most of it
 * by hand.
 */
export interface PhoneControls {
  /** A push message arrives. One of type "click" is a tap on its notification. */
  push(message: PushMessage): void
  /** A link from outside brings the app to the front. */
  launch(address: string): void
  /** In GCJ-02, or the reason for having none; "real" asks the browser. */
  setPosition(position: PhoneSettings['position']): void
  /** "wifi", "4g", "2g", "none"; "real" asks the browser. */
  setNetwork(type: string): void
  /** The installed apps by their package names on Android. */
  setApps(packages: string[]): void
  /** What the scanner reads from now on. */
  setScan(text: string): void
  /** The phone's own number; without one there is no one-click login. */
  setLoginNumber(number: string): void
  /** Whether the user grants the camera, the album and the like. */
  setPermits(permits: boolean): void
  readonly settings: Readonly<PhoneSettings>
  /** The analytics events of this run, the newest last. */
  readonly events: readonly RecordedEvent[]
}

declare global {
  interface Window { kalvoraPhone?: PhoneControls }
}

export const controls: PhoneControls = {
  push: deliver,
  launch(address) {
    setForeground(false)
    handOverLaunchArguments(address)
    setForeground(true)
  },
  setPosition: position => void (settings.position = position),
  setNetwork: type => void (settings.network = type),
  setApps: packages => void (settings.apps = packages),
  setScan: text => void (settings.scan = text),
  setLoginNumber: number => void (settings.loginNumber = number),
  setPermits: permits => void (settings.permits = permits),
  settings,
  get events() { return recordedEvents() },
}
