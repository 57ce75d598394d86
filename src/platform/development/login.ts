import { reactive } from 'vue'
import type { LoginToken, PhoneHost } from '../host'
import { PlatformError } from '../host'
import { showLayer } from '../layers'
import type { LoginPage } from './LoginSheet.vue'
import LoginSheet from './LoginSheet.vue'
import { settings } from './settings'

const choseOtherNumber = 30002

let page: LoginPage | undefined
let attempt: { succeed(token: LoginToken): void; fail(error: PlatformError): void } | undefined

function openLoginPage(look: object): LoginPage {
  const opened = reactive<LoginPage>({ open: true, busy: false, number: settings.loginNumber, look, choose })
  void showLayer(LoginSheet, { page: opened }, undefined).then(() => {
    if (page === opened)
      page = undefined
    attempt?.fail(new PlatformError('failed', 'The login page was closed'))
  })
  return opened
}

function choose(what: 'login' | 'other'): void {
  if (what === 'other')
    return attempt?.fail(new PlatformError('failed', 'The user prefers another number', choseOtherNumber))
  page!.busy = true
  // A carrier would know the number that belongs to a token; the sample back end finds it in the token.
  attempt?.succeed({ access_token: `one-click-${settings.loginNumber}`, openid: `sim-${settings.loginNumber}` })
}

export const login: NonNullable<PhoneHost['login']> = {
  async prepare() {
    if (!settings.loginNumber)
      throw new PlatformError('missing', 'There is no SIM card')
  },
  open: look => new Promise((succeed, fail) => {
    attempt = { succeed, fail }
    page ??= openLoginPage(look)
    page.busy = false
  }),
  phoneNumber: async token => ({ result: { res: { phoneNumber: token.access_token.replace('one-click-', '') } } }),
  close() {
    if (page)
      page.open = false
    page = undefined
  },
}
