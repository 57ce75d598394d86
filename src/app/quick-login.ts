import { accountApi } from '@/api/account'
import { redirectToLogin } from '@/api/client'
import { completeLogin, userId } from '@/composables/useUser'
import { sensorsTrack } from '@/analytics/useSensors'
import type { LoginToken, PlatformError } from '@/platform'
import { abortIfSuperseded, emit, phone, toast, wasHandled, withLoadingBar, withMask } from '@/platform'
import { agreementSiteBase } from '@/settings'

declare module '@/platform/events' {
  interface AppEvents {
    /** The user has signed in. Also emitted when the back end refuses a one-click login. */
    oauth: void
  }
}

const choseOtherNumber = 30002

/** The look of the carrier's login page. */
const oneClickLoginStyle = {
  fullScreen: false,
  backgroundColor: '#FFFDFD',
  backgroundImage: '',
  closeIcon: { path: '' },
  icon: { path: '/subPackages/mine-package/static/logo.png' },
  authButton: { title: '本机号码一键登录', normalColor: '#D81F06', textColor: '#FFFFFF', borderRadius: '24px' },
  otherLoginButton: { visible: true, title: '其他手机号登录', textColor: '#999999', borderColor: '#999999', borderRadius: '0px' },
  privacyTerms: {
    defaultCheckBoxState: false,
    uncheckedImage: '/subPackages/mine-package/static/unchecked.png',
    checkedImage: '/subPackages/mine-package/static/checked.png',
    checkBoxSize: 16,
    prefix: '我已阅读并同意',
    suffix: '并使用本机号码登录',
    privacyItems: [{ title: '服务协议', url: `${agreementSiteBase}/index3.html` }],
  },
  buttons: { iconWidth: '45px', list: [{ provider: 'apple', iconPath: '/static/apple.png' }, { provider: 'weixin', iconPath: '/static/wechat.png' }] },
}

/** Opens the page for a login by phone number, never on top of another login page. */
const openMobileLogin = redirectToLogin

const record = (event: string, properties: Record<string, unknown> = {}) => void sensorsTrack(event, properties, { category: 'custom' })

let isOpen = false
/**
 * Whether the carrier's login is available for this phone. If the user taps again before this is known, perhaps on another page,
 * both calls share the result.
 */
let prepared: Promise<boolean> | undefined

/** Starts a login: with the carrier's one-click login if the phone supports it, otherwise with the login by phone number. */
export async function startQuickLogin(): Promise<void> {
  const { login } = phone
  if (isOpen)
    return
  if (!login)
    return void openMobileLogin()
  const isKnown = prepared ??= login.prepare().then(() => true, () => false).finally(() => prepared = undefined)
  if (!await abortIfSuperseded(withLoadingBar(isKnown)))
    return void openMobileLogin()
  isOpen = true
  try {
    record('quick_login')
    let ended = false
    while (!ended) {
      const token = await login.open(oneClickLoginStyle).catch((error?: Partial<PlatformError>) => {
        login.close()
        record('quick_login_fail', { response: { code: error?.nativeCode } })
        if (error?.nativeCode === choseOtherNumber)
          void openMobileLogin()
      })
      ended = !token || await withMask('加载中', () => signIn(login, token))
    }
  }
  finally {
    isOpen = false
  }
}

/** False if the back end refuses the login. The carrier's page then stays open for another attempt. */
async function signIn(login: NonNullable<typeof phone.login>, token: LoginToken): Promise<boolean> {
  try {
    const { result } = await login.phoneNumber(token)
    const answer = await accountApi.getBuyerUserLogin({ phone: result.res.phoneNumber, ...token })
    if (answer.ok && answer.data) {
      await completeLogin(answer.data)
      login.close()
      record('quick_login_success', { response: { ok: true, user_id: userId() } })
    }
    else {
      toast(answer.msg || '登录失败，请重试')
    }
    emit('oauth')
    return Boolean(answer.ok && answer.data)
  }
  catch (error) {
    login.close()
    record('quick_login_error', { response: { message: error instanceof Error ? error.message : '' } })
    if (!wasHandled(error))
      toast('登录失败，请重试')
    return true
  }
}
