import { createApp } from 'vue'
import { pickWithSystem } from '../files/choosers'
import type { PhoneHost } from '../host'
import { PlatformError } from '../host'
import { controls } from './controls'
import { login } from './login'
import PhonePanel from './PhonePanel.vue'
import { push } from './push'
import { scan } from './scanner'
import { panelIsOpen, settings } from './settings'
import { wechat } from './wechat'

/** The simulated phone for development and tests. */
export const developmentHost: PhoneHost = {
  login,
  wechat,
  push,
  app: {
    get versionCode() { return settings.versionCode },
    /** Afterwards no published version counts as newer, whatever the package contains. */
    async install() {
      await new Promise(resolve => setTimeout(resolve, 1000))
      settings.versionCode = 99_999_999
    },
    async setIcon(name) {
      settings.icon = name
    },
  },
  pickPhotos: most => pickWithSystem(most),
  hasApp: async ({ android }) => settings.apps.includes(android),
  // Where a setting makes a member undefined, the browser's own function is used.
  overrides: {
    get networkType() { return settings.network === 'real' ? undefined : async () => settings.network },
    get askPermission() { return settings.permits ? undefined : async () => false },
    get saveToAlbum() { return settings.permits ? undefined : () => Promise.reject(new PlatformError('refused')) },
    get scan() { return !settings.scan && 'BarcodeDetector' in window && navigator.mediaDevices ? undefined : scan },
    openAppSettings: () => void (panelIsOpen.value = true),
  },
}

/** Shows the phone's panel beside the app, and makes its controls available to tests. */
export function equipPhone(): PhoneHost {
  window.kalvoraPhone = controls
  createApp(PhonePanel).mount(document.body.appendChild(document.createElement('aside')))
  return developmentHost
}
