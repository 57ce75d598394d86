import { navigateIfLoggedIn } from '@/app/navigation'
import type { Component } from 'vue'
import { openPage } from '@/platform'

/** A way from my page to another, shown as a picture with its name. */
export interface Entry {
  text: string
  icon: Component
  open: () => unknown
}

export const to = (address: string) => () => openPage(address)
/** Only for whoever is signed in; others come to the login. */
export const toOwn = (address: string) => () => navigateIfLoggedIn(address)
