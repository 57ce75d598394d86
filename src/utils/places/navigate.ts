import { chooseOne, openExternal, phone, readDevice, toast } from '@/platform'
import type { Destination } from './map-apps'
import { mapApps } from './map-apps'

/** Lets the user choose a map app and opens the place in it. Only apps that are known to be missing are left out. */
export async function navigateTo(place: Destination): Promise<void> {
  const device = readDevice()
  const installed = await Promise.all(mapApps.map(({ installed }) => installed ? phone.hasApp?.(installed) ?? true : device.os === 'ios'))
  const offered = mapApps.filter((_, i) => installed[i])
  if (!offered.length)
    return toast('没有安装任何地图应用，请先安装地图应用')
  const app = await chooseOne(offered, { label: ({ text }) => text })
  if (app)
    openExternal(app.link(place, device))
}
