import { sensorsTrack } from '@/analytics/useSensors'
import { userId } from '@/composables/useUser'
import { abortIfPageLeft, loadCode, openPage } from '@/platform'

/** Ways to a page that are recorded, or that ask who goes them. The plain ones are in src/utils/navigation.ts. */
export function navigateWithTracking(url: string, eventName?: string): Promise<boolean> {
  if (eventName)
    void sensorsTrack(eventName, {}, { category: 'custom' })
  return openPage(url)
}

/** Whoever isn't signed in comes to the login instead. */
export async function navigateIfLoggedIn(url: string, eventName?: string): Promise<void> {
  if (eventName)
    void sensorsTrack(eventName, {}, { category: 'click' })
  if (userId())
    return void await openPage(url)
  const { startQuickLogin } = await abortIfPageLeft(loadCode(() => import('./quick-login')))
  await startQuickLogin()
}
