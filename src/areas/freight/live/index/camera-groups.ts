import type { TrafficCamera } from '@/api/records/cameras'
import { removeWhitespace } from '@/utils/text'

interface CameraGroup { title: string; keys: readonly string[] }

/**
 * Groups of cameras, mostly by the kind of coal that is transported on their roads. A camera belongs to a group if its title
 * contains one of the keys.
 */
export const trafficCameraGroups: readonly CameraGroup[] = [
  { title: '精煤5900-6300大卡', keys: ['弓家塔'] },
  { title: '二精煤5000-5900大卡', keys: ['曹羊线', '西营子', '四道柳', '巴图塔'] },
  { title: '煨煤4200-5000大卡', keys: ['罕台北', '109国道', '铜川'] },
  { title: 'Brenvik园区', keys: ['德萨线北'] },
]

/** The cameras of a group, in the order of its keys. */
export function camerasOf({ keys }: CameraGroup, cameras: readonly TrafficCamera[]): TrafficCamera[] {
  const keyIndex = ({ title }: TrafficCamera) => keys.findIndex(key => removeWhitespace(title ?? '').includes(removeWhitespace(key)))
  return cameras.filter(camera => keyIndex(camera) >= 0).sort((a, b) => keyIndex(a) - keyIndex(b))
}

/** "1.2w人" */
export function viewersText(views: number | null | undefined): string {
  const count = views ?? 0
  return `${count > 10_000 ? `${Number((count / 10_000).toFixed(1))}w` : count}人`
}
