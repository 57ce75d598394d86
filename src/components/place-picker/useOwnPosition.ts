import type { Point } from '@/platform'
import { locate, PlatformError } from '@/platform'
import { premissionCheck } from '@/utils/permission'
import { useLatest } from '@/composables/useLatest'

async function askPhone(): Promise<Point> {
  if (await premissionCheck('Location') !== 1)
    throw new PlatformError('refused', '未开启定位权限，请在设置中开启')
  return locate().catch(() => Promise.reject(new PlatformError('failed', '获取定位失败，请检查定位权限')))
}

/** Finds the user's position. This may take long, so the result can be discarded if the user has moved the map meanwhile. */
export function useOwnPosition() {
  const position = useLatest<Point>()
  return {
    locating: position.loading,
    /** Undefined if `forget` was called meanwhile. Fails with a message for the user. */
    find: async () => await position.load(askPhone) ? position.value.value : undefined,
    forget: () => position.set(undefined),
  }
}
