import { sensorsTrack } from '@/analytics/useSensors'
import { userId } from '@/composables/useUser'
import { abortIfPageLeft, loadCode, openPage } from '@/platform'

/** Opens a page and records the event, if one is given. src/utils/navigation.ts has the navigation without tracking. */
export function navigateWithTracking(url: string, eventName?: string): Promise<boolean> {
  if (eventName)
    void sensorsTrack(eventName, {}, { category: 'custom' })
  return openPage(url)
}

/** Users who aren't signed in are taken to the login instead. */
export async function navigateIfLoggedIn(url: string, eventName?: string): Promise<void> {
  if (eventName)
    void sensorsTrack(eventName, {}, { category: 'click' })
  if (userId())
    return void await openPage(url)
  const { startQuickLogin } = await abortIfPageLeft(loadCode(() => import('./quick-login')))
  await startQuickLogin()
}
