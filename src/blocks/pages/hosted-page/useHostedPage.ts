import { ref } from 'vue'
import { startQuickLogin } from '@/app/quick-login'
import { goBack, readStored, toast, usePage, whenShown } from '@/platform'
import { shareWebBase, trustedWebBases } from '@/settings'

/** A message from a page of the share site to the app. */
export interface HostedMessage { type?: string; data?: any; url?: string }

/**
 * A page of the share site that is opened with the data of the signed-in user. They are passed after the "#" of its URL: browsers
 * don't send that part to the server, so it doesn't appear in the server's logs. The URL is rebuilt after each login.
 */
export function useHostedPage(query: () => Record<string, unknown>, handleMessage: (message: HostedMessage) => unknown) {
  const { route, query: { h5_base } } = usePage<'h5_base'>()
  const base = trustedWebBases.find(base => base === h5_base) ?? shareWebBase
  const address = ref('')
  let usedToken = ''

  function build() {
    const user = readStored('userInfo')
    usedToken = readStored('token') ?? ''
    const parts = {
      from: 'app',
      is_app: '1',
      ...query(),
      token: usedToken,
      user_id: user?.id ?? user?.user_id ?? '',
      userInfo: JSON.stringify(user ?? {}),
      loginDeviceId: readStored('loginDeviceId') ?? '',
      t: Date.now(),
    }
    const text = Object.entries(parts).map(([key, value]) => `${key}=${encodeURIComponent(String(value ?? ''))}`).join('&')
    address.value = `${base}/#/${route}?${text}`
  }
  build()

  /** Rebuilds the URL if the user has signed in since it was built. */
  function renew() {
    const token = readStored('token')
    if (token && token !== usedToken)
      build()
  }
  whenShown(renew)

  const logIn = () => void startQuickLogin()

  return {
    address,
    logIn,
    /** Handles only the last of several messages. */
    listen(messages: unknown[]) {
      const message = messages.at(-1) as HostedMessage | undefined
      if (message?.type === 'navigateBack')
        void goBack()
      else if (message?.type === 'toLogin' || message?.type === 'login')
        logIn()
      else if (message?.type)
        void handleMessage(message)
    },
    fail: () => toast('页面加载失败，请返回重试'),
  }
}
