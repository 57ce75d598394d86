import type { Stop } from './lifetime'

/** "click" is the tap on a notification; its payload may name the page to open. */
export interface PushMessage { type: string; payload?: { path?: string; param?: string } }

export interface Push {
  /** The address of this phone at the push service. */
  clientId(): Promise<string>
  whenMessage(run: (message: PushMessage) => void): Stop
  /** Takes away the app's notifications and the number on its icon. */
  clear(): void
}
