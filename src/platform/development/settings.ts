import { reactive, ref, watch } from 'vue'
import { version } from '../../../package.json'
import { defaultMapPoint } from '@/settings'
import type { Point } from '../location'
import { setPosition } from '../location'
import { readStored, writeStored } from '../storage'

declare module '../storage' {
  interface PhoneValues { developmentPhone: Partial<PhoneSettings> }
}

/** Settings of the simulated phone, which survive a restart. */
export interface PhoneSettings {
  /** In GCJ-02, or the reason for having none; "real" asks the browser. */
  position: Point | 'denied' | 'off' | 'real'
  /** As `networkType` names it; "real" asks the browser. */
  network: string
  /** Installed apps by their package names on Android. */
  apps: string[]
  /** What the scanner reads. When empty, the camera is used or, if the browser can't do that, the user types the text. */
  scan: string
  /** The number of the SIM card, which one-click login tells; empty when there is none. */
  loginNumber: string
  /** Whether the user grants the camera, the album and the like. */
  permits: boolean
  versionCode: number
  icon: string
  /** The number of unread notifications. */
  notifications: number
}

export const mapApps = { 百度地图: 'com.baidu.BaiduMap', 高德地图: 'com.autonavi.minimap', 腾讯地图: 'com.tencent.map' }

/** "2.3.13" is 2313, as the app's packages count. */
function codeOf(text: string): number {
  const [major = 0, minor = 0, patch = 0] = text.split('.').map(Number)
  return major * 1000 + minor * 100 + patch
}

const fresh = (): PhoneSettings => ({
  position: { ...defaultMapPoint },
  network: 'real',
  apps: [mapApps.百度地图, mapApps.高德地图],
  scan: '',
  loginNumber: '13800000003',
  permits: true,
  versionCode: codeOf(version),
  icon: '',
  notifications: 0,
})

export const settings = reactive<PhoneSettings>({ ...fresh(), ...readStored('developmentPhone') })

watch(settings, () => writeStored('developmentPhone', settings), { flush: 'sync' })
watch(() => settings.position, position => setPosition(position === 'real' ? undefined : position), { immediate: true, flush: 'sync' })
watch(() => settings.network, type => dispatchEvent(new Event(type === 'none' ? 'offline' : 'online')), { flush: 'sync' })

export function resetSettings(): void {
  Object.assign(settings, fresh())
}

export const panelIsOpen = ref(false)
