import type { Point } from '@/platform'
import { locate, PlatformError } from '@/platform'
import { premissionCheck } from '@/utils/permission'
import { useLatest } from '@/composables/useLatest'

async function askPhone(): Promise<Point> {
  if (await premissionCheck('Location') !== 1)
    throw new PlatformError('refused', '未开启定位权限，请在设置中开启')
  return locate().catch(() => Promise.reject(new PlatformError('failed', '获取定位失败，请检查定位权限')))
}

/** Where the user is. The phone may take long to find itself, and the user has gone elsewhere on the map meanwhile. */
export function useOwnPosition() {
  const position = useLatest<Point>()
  return {
    locating: position.loading,
    /** Nothing once forgotten. Fails with a text for the user. */
    find: async () => await position.load(askPhone) ? position.value.value : undefined,
    forget: () => position.set(undefined),
  }
}
