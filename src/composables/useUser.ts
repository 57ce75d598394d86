import { shallowRef } from 'vue'
import type { ShallowRef } from 'vue'
import { refreshAuthorizationHeader } from '@/api/client'
import type { UserInfo } from '@/api/records/user'
import { emit, readStored, removeStored, whenEvent, whenShown, writeStored } from '@/platform'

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
  writeStored('userInfo', user)
  writeStored('token', user.token ?? '')
  refreshAuthorizationHeader()
}

/** Everything else that is stored stays. */
export function signOut(): void {
  removeStored('userInfo')
  removeStored('token')
  refreshAuthorizationHeader()
  emit('logout-refresh')
}
