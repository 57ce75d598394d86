import { cameBack, openPage, pageStack, readStored } from '@/platform'
import { signOut } from './session'

let opening = false
/** How often the login was opened. */
let opened = 0

/** Opens the login page, unless a login page is already open or opening. */
export async function redirectToLogin(): Promise<void> {
  if (opening || pageStack().some(page => page.route.startsWith('subPackages/mine-package/login/')))
    return
  opening = true
  opened++
  try {
    await openPage('/subPackages/mine-package/login/mobileLogin')
  }
  finally {
    opening = false
  }
}

/**
 * Call this before a request is sent with `token`, and `end` if the back end answers with status 401. If the token still belongs
 * to the current session, the user is signed out and the login page opens.
 *
 * If not, the login page opens only for a guest, and only if it hasn't been opened since the request was sent. Nor does it open
 * if the user has just gone back (`cameBack`), or had when the request was sent, so that guests who close the login page don't
 * get it again at once.
 */
export function sessionOf(token: string | null): { end(): void } {
  const openedBefore = opened
  const sentAfterBack = cameBack.value
  return {
    end() {
      const current = readStored('token')
      if (token && token === current)
        signOut()
      else if (current || sentAfterBack || cameBack.value || opened > openedBefore)
        return
      void redirectToLogin()
    },
  }
}
