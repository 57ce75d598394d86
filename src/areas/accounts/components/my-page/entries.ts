import { navigateIfLoggedIn } from '@/app/navigation'
import type { Component } from 'vue'
import { openPage } from '@/platform'

/** An entry of my page (我的): an icon with a label. A tap mostly opens another page. */
export interface Entry {
  text: string
  icon: Component
  open: () => unknown
}

export const linkTo = (address: string) => () => openPage(address)
/** Only for signed-in users; others are sent to the login. */
export const linkToIfLoggedIn = (address: string) => () => navigateIfLoggedIn(address)
