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

/** The phone of development and tests: it can do everything, and shows what it would do. */
export const developmentHost: PhoneHost = {
  login,
  wechat,
  push,
  app: {
    get versionCode() { return settings.versionCode },
    /** Whatever the package holds, no published version is newer afterwards. */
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
  // Where nothing is set, the browser's own way holds.
  overrides: {
    get networkType() { return settings.network === 'real' ? undefined : async () => settings.network },
    get askPermission() { return settings.permits ? undefined : async () => false },
    get saveToAlbum() { return settings.permits ? undefined : () => Promise.reject(new PlatformError('refused')) },
    get scan() { return !settings.scan && 'BarcodeDetector' in window && navigator.mediaDevices ? undefined : scan },
    openAppSettings: () => void (panelIsOpen.value = true),
  },
}

/** Puts the phone's panel beside the app, and its controls within reach of tests. */
export function equipPhone(): PhoneHost {
  window.kalvoraPhone = controls
  createApp(PhonePanel).mount(document.body.appendChild(document.createElement('aside')))
  return developmentHost
}
