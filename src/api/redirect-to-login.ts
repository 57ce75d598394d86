import { openPage, pageStack } from '@/platform'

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
