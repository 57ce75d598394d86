import { cameBack, openPage, pageStack, readStored } from '@/platform'
import { signOut } from './session'

let opening = false
/** How often the login was opened. */
let opened = 0

/** Opens the login page, once however many ask for it, and never on top of another login page. */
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
 * For a request that leaves with this token: what to do when the back end doesn't know who sent it. Its session ends. What
 * was asked without one leads to the login as well, but not when somebody has signed in or seen the login since, nor when the
 * user had just gone back as it was asked, or has done so meanwhile: however late the answer comes.
 */
export function sessionOf(token: string | null): { end(): void } {
  const openedBefore = opened
  const asksByItself = cameBack.value
  return {
    end() {
      const current = readStored('token')
      if (token && token === current)
        signOut()
      else if (current || asksByItself || cameBack.value || opened > openedBefore)
        return
      void redirectToLogin()
    },
  }
}
