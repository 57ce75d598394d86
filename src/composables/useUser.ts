import { shallowRef } from 'vue'
import type { ShallowRef } from 'vue'
import { buyerUserApi } from '@/api/buyer-user'
import { refreshAuthorizationHeader } from '@/api/client'
import type { UserInfo } from '@/api/records/user'
import { emit, readStored, removeStored, whenEvent, whenShown, writeStored } from '@/platform'
import { forgetSeller } from './seller-record'

declare module '@/platform/events' {
  interface AppEvents {
    /** Nobody is signed in any more. */
    'logout-refresh': void
  }
}

/** The signed-in user as the screen should show it now. */
export function useUser(): Readonly<ShallowRef<UserInfo | undefined>> {
  const user = shallowRef<UserInfo>()
  const read = () => void (user.value = readStored('userInfo'))
  read()
  whenShown(read)
  whenEvent('oauth', read)
  whenEvent('logout-refresh', read)
  return user
}

/** What every successful login does. The event `oauth` is the caller's, once its screens are in place. */
export function keepSignedInUser(user: UserInfo): void {
  if (String(readStored('userInfo')?.id) !== String(user.id))
    forgetSeller()
  writeStored('userInfo', user)
  writeStored('token', user.token ?? '')
  refreshAuthorizationHeader()
}

/** The user as the back end knows them now: rights end, and companies change, while nobody looks. */
export async function refreshUser(): Promise<UserInfo | undefined> {
  const before = readStored('userInfo')
  if (!before?.id)
    return undefined
  const answer = await buyerUserApi.getBuyerUser({ id: before.id }).catch(() => undefined)
  // Meanwhile the user may have left or changed the company.
  const isUntouched = JSON.stringify(readStored('userInfo')) === JSON.stringify(before)
  if (answer?.ok && answer.data && isUntouched)
    writeStored('userInfo', { ...answer.data, token: before.token })
  return readStored('userInfo')
}

/** Everything else that is stored stays. */
export function signOut(): void {
  removeStored('userInfo')
  removeStored('token')
  forgetSeller()
  refreshAuthorizationHeader()
  emit('logout-refresh')
}
