import type { AnalyticsPlugin } from '@/platform'
import { loadAnalytics, pageStack, readStored, whenNavigating } from '@/platform'
import { analyticsEndpoint } from '@/settings'
import { createPageSwitchLog } from './page-switch'
import { useDeviceInfo } from './useDeviceInfo'

const settings = {
  server_url: analyticsEndpoint,
  show_log: true,
  flush_interval: 15_000,
  flush_bulkSize: 100,
  auto_track: 0,
  session_interval_time: 30_000,
  max_cache_size: 10_000,
}

const device = useDeviceInfo()

async function commonProperties(): Promise<Record<string, unknown>> {
  const user = readStored('userInfo')
  return {
    app_name: 'Kalvora',
    user_is_login: user?.id ? 1 : 0,
    bv_user_id: user?.id ?? null,
    u_user_id: user?.user_id ?? null,
    bv_company_id: user?.buyerCompany?.id ?? null,
    app_version: device.getAppVersion(),
    app_platform: device.getPlatform(),
    app_id: device.getAppId(),
    carrier: device.getCarrier(),
    event_time: Date.now(),
    device_id: device.getDeviceId(),
    device_model: device.getDeviceModel(),
    network_type: await device.getNetworkType(),
    os_name: device.getOsName(),
    os_version: device.getOsVersion(),
    brand: device.getBrand(),
    // Reading the network type takes a moment, so this may already be the next page.
    page_id: pageStack().at(-1)?.route.replaceAll('/', '_') ?? 'unknown',
  }
}

let started: Promise<AnalyticsPlugin | undefined> | undefined

/** Starts the plug-in with the first event. If it is missing, the next event tries again. */
function startAnalytics(): Promise<AnalyticsPlugin | undefined> {
  started ??= loadAnalytics().catch(() => undefined).then((plugin) => {
    plugin?.initSDK(settings)
    if (!plugin)
      started = undefined
    return plugin
  })
  return started
}

/** Records an analytics event. Its name begins with the category, if there is one. */
export async function sensorsTrack(event: string, properties: object = {}, { category }: { category?: string } = {}): Promise<void> {
  const record = { ...await commonProperties(), ...properties }
  const plugin = await startAnalytics()
  if (!plugin)
    return console.warn('sensorsNative 插件未正确初始化')
  plugin.track(category ? `${category}_${event}` : event, record)
  plugin.flush?.()
}

const recordSwitch = createPageSwitchLog(Date.now())

/** Records page switches from now on. */
export function initPageSwitchListener(): void {
  whenNavigating({
    before: ({ address }) =>
      void sensorsTrack('page_switch', recordSwitch(address, pageStack().at(-1)?.route), { category: 'view' }),
  })
}

export const useSensors = () => ({ sensorsTrack, initPageSwitchListener })
