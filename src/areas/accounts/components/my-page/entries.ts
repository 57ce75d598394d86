import { navigateIfLoggedIn } from '@/app/navigation'
import type { Component } from 'vue'
import { openPage } from '@/platform'

/** An icon with a label. A tap calls `open`. */
export interface Entry {
  text: string
  icon: Component
  open: () => unknown
}

export const linkTo = (address: string) => () => openPage(address)
/** Only for signed-in users; others are sent to the login. */
export const linkToIfLoggedIn = (address: string) => () => navigateIfLoggedIn(address)
