import { cameBack, openPage, pageStack, readStored } from '@/platform'
import { signOut } from './session'

let opening = false

/** Opens the login page, once however many ask for it, and never on top of another login page. */
export async function redirectToLogin(): Promise<void> {
  if (opening || pageStack().some(page => page.route.startsWith('subPackages/mine-package/login/')))
    return
  opening = true
  try {
    await openPage('/subPackages/mine-package/login/mobileLogin')
  }
  finally {
    opening = false
  }
}

/**
 * The back end doesn't know who sent this token: its session ends here. What was asked without one leads to the login
 * as well, but not when somebody has signed in since, nor when the user has just left it and the page below asks again.
 */
export function endRefusedSession(token: string | null): void {
  const current = readStored('token')
  if (token && token === current)
    signOut()
  else if (current || cameBack.value)
    return
  void redirectToLogin()
}
