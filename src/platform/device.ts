import { ref } from 'vue'
import { version } from '../../package.json'
import { toast } from './notices'
import { phone } from './host'
import { launchAddress } from './launch'
import type { Listeners, Stop } from './lifetime'
import { listen, notify, stopOnUnmount } from './lifetime'
import { randomHex32 } from './random'
import { readStored, writeStored } from './storage'

declare module './storage' {
  interface PhoneValues { deviceId: string }
}

export interface Device { os: 'android' | 'ios' | 'other'; osVersion: string; brand: string; model: string; id: string; appId: string; appVersion: string; carrier: string }

// ---- The device

/** Reads the device each time. Unknown values are 'unknown', an unknown carrier is ''. */
export function readDevice(): Device {
  return phone.overrides?.readDevice?.() ?? {
    ...readUserAgent(navigator.userAgent),
    get id() { return deviceId() }, // a getter, so that the id is only created when it is needed
    appId: 'kalvora',
    appVersion: version,
    carrier: '',
  }
}

/** Made once and kept in the browser's storage. */
function deviceId(): string {
  const kept = readStored('deviceId')
  if (kept)
    return kept
  const made = randomHex32()
  writeStored('deviceId', made)
  return made
}

function readUserAgent(agent: string): Pick<Device, 'os' | 'osVersion' | 'brand' | 'model'> {
  const ios = /(iPhone|iPad|iPod).*? OS ([\d_]+)/.exec(agent)
  if (ios)
    return { os: 'ios', osVersion: ios[2]!.replaceAll('_', '.'), brand: 'Apple', model: ios[1]! }
  const android = /Android ([\d.]+)(?:; ([^;)]+))?/.exec(agent)
  if (android)
    return { os: 'android', osVersion: android[1]!, brand: 'unknown', model: android[2]?.replace(/ Build\/.*/, '') ?? 'unknown' }
  return { os: 'other', osVersion: 'unknown', brand: 'unknown', model: 'unknown' }
}

// ---- The network

interface Connection extends EventTarget { type?: string; effectiveType?: string }
const connection = (navigator as { connection?: Connection }).connection

/** 'wifi', '4g', '2g', 'none', 'unknown' … Some browsers only tell how fast the network is, not its type. */
export async function networkType(): Promise<string> {
  if (phone.overrides?.networkType)
    return phone.overrides.networkType()
  if (!navigator.onLine)
    return 'none'
  if (connection?.type && !['cellular', 'other', 'unknown'].includes(connection.type))
    return connection.type
  return connection?.effectiveType === '4g' ? '4g' : 'unknown'
}

const networkWatchers: Listeners<[connected: boolean]> = new Set()
addEventListener('online', () => notify(networkWatchers, true))
addEventListener('offline', () => notify(networkWatchers, false))
let lastType = connection?.type
connection?.addEventListener('change', () => {
  if (connection.type !== lastType && navigator.onLine)
    notify(networkWatchers, true)
  lastType = connection.type
})

export function whenNetworkChanges(run: (connected: boolean) => void): Stop {
  return listen(networkWatchers, run)
}

// ---- The keyboard

/** The height that the keyboard covers, 0 when it has gone. */
export function whenKeyboardMoves(run: (height: number) => void): Stop {
  const view = visualViewport
  if (!view)
    return stopOnUnmount(() => {})
  let last = 0
  const follow = () => {
    // Zooming in makes the visible part of the page smaller as well.
    const covered = view.scale > 1.01 ? 0 : Math.round(innerHeight - view.height)
    const height = covered > 100 ? covered : 0
    if (height !== last)
      run(last = height)
  }
  view.addEventListener('resize', follow)
  return stopOnUnmount(() => view.removeEventListener('resize', follow))
}

// ---- The app

let launchArguments: string | undefined

/** The page address in the link that opened the app or brought it to the front. Returned once, then empty. */
export function takeLaunchArguments(): string {
  const address = launchArguments ?? launchAddress
  launchArguments = ''
  return address
}

/** For the simulated phone: the link that is about to bring the app to the front. */
export function handOverLaunchArguments(address: string): void {
  launchArguments = address
}

/** Fades the splash screen out; the app below can be used at once. */
export function closeSplash(): void {
  const splash = document.getElementById('splash')
  if (!splash)
    return
  splash.style.pointerEvents = 'none'
  splash.animate({ opacity: 0 }, { duration: 200, fill: 'forwards' }).onfinish = () => splash.remove()
}

/**
 * True while the app is being left or restarted. Meanwhile the app must not change the browser's history. Going back or forward
 * would stop the app from closing, and a new entry would leave the old entries below the restarted app.
 */
export const isLeaving = ref(false)
for (const event of ['popstate', 'pagehide'])
  addEventListener(event, () => isLeaving.value = false)

/** Restarts the app on its first page. */
export function restartApp(): void {
  isLeaving.value = true
  history.replaceState(history.state, '', location.pathname + location.search)
  location.reload()
}

/** Goes back to the page from which the user came to the app. If there is none, `closed.html` offers to start the app again. */
export function quitApp(): void {
  isLeaving.value = true
  const close = setTimeout(() => location.replace('closed.html'), 500)
  for (const sign of ['beforeunload', 'pagehide']) // iPhones only send the second
    addEventListener(sign, () => clearTimeout(close), { once: true })
  history.go(-1 - (history.state?.spare ?? 0)) // past all entries that the app has added
}

// ---- Calls, the clipboard, permissions

export async function dial(number: string): Promise<void> {
  location.href = `tel:${number.replace(/[^\d+*#,]/g, '')}`
}

export async function copyText(text: string): Promise<boolean> {
  try {
    await navigator.clipboard.writeText(text)
    return true
  }
  catch {
    return copyBySelection(text)
  }
}

/** The way that needs neither a permission nor a secure address. */
function copyBySelection(text: string): boolean {
  const field = document.createElement('textarea')
  field.value = text
  field.style.cssText = 'position:fixed;opacity:0'
  document.body.append(field)
  field.select()
  const copied = document.execCommand('copy')
  field.remove()
  return copied
}

/** A browser asks the user by itself when the feature is first used. */
export async function askPermission(request: { names: string; title: string; text: string }): Promise<boolean> {
  return phone.overrides?.askPermission?.(request) ?? true
}

/** No page may open a browser's settings, so there the user is told where they are. */
export function openAppSettings(): void {
  if (phone.overrides?.openAppSettings)
    phone.overrides.openAppSettings()
  else
    toast('请点地址栏左侧的图标，在网站设置中允许', { ms: 3500 })
}
