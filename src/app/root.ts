import { accountApi } from '@/api/account'
import { refreshAuthorizationHeader, refreshDeviceIdHeader } from '@/api/client'
import { initPageSwitchListener } from '@/analytics/useSensors'
import { emit, loadAnalytics, openPage, pageStack, phone, readDevice, readStored, removeStored, takeLaunchArguments, whenAppHidden, whenAppShown, whenEvent, writeStored } from '@/platform'
import { syncUser, userId } from '@/composables/useUser'
import { newDeviceId, validDeviceId } from './device-id'
import { offerNewUserGuide } from './new-user-guide'
import { markPriceUpdateDate } from './price-update'
import { hasPrivacyConsent } from './startup/consent'
import { afterFirstContent } from './startup/first-content'
import { followVersionCheck } from './startup/gate'
import { isOpenScreenAdActive, readOpenScreenAdConfig, refreshOpenScreenAd } from './startup/poster'
import { targetOfLink, validateStartupTarget } from './startup/target'
import { checkForUpdate } from './startup/version'
import { trackUserLocation } from './user-location'

declare module '@/platform/storage' {
  interface StoredValues {
    /** The date of the latest prices that the user has looked at: "YYYY-MM-DD". */
    clickBaoJiao: string
  }
  interface PhoneValues {
    /** The day of the latest price update that the app has noticed. */
    newBaoJiao: string
    /** The launcher icon that the back end wants, and the one in use. */
    changeIconNum: number | string
    currentIconNum: number | string
    /** Whether the video page still has to show its hint. */
    moreFlag: boolean
    /** Whether the user wants personalised recommendations: "1" or "0". */
    recommendationChecked: string
  }
}

/** Handles what concerns the whole app: its launch, its return to the foreground and its move to the background. */
export function startApp(): void {
  launch()
  whenAppShown(comeBack)
  whenAppHidden(hide)
}

function launch(): void {
  writeStored('startupGateActive', true)
  removeStored('startupPendingTarget')
  removeStored('startupPendingUpgrade')
  removeStored('startupUpgradePrompted')
  writeStored('startupVersionCheckDone', false)
  readLaunchArguments()

  whenEvent('ensureStartupServices', done => void ensurePostConsentServices().finally(done))
  whenEvent('startupFlowCompleted', () => void registerPushClientId())
  writeStored('startupAdEligible', !readStored('startupPendingTarget') && isOpenScreenAdActive(readOpenScreenAdConfig()))

  if (hasPrivacyConsent()) {
    void ensurePostConsentServices()
    void checkForUpdate() // the start-up page shares this check a moment later
  }
  phone.push?.whenMessage(({ type, payload }) => {
    if (type === 'click' && payload?.path)
      openStartupTarget(`/${payload.path}${payload.param ?? ''}`)
  })
  if (!readStored('moreFlag'))
    writeStored('moreFlag', true)
  if (readStored('recommendationChecked') === undefined)
    writeStored('recommendationChecked', '1')
}

function comeBack(): void {
  readLaunchArguments()
  if (!hasPrivacyConsent() || readStored('startupGateActive'))
    return
  markPriceUpdateDate() // the app may stay open for days
  writeStored('startupVersionCheckDone', false)
  void followVersionCheck()
  void refreshOpenScreenAd()
  phone.push?.clear()
  if (readStored('token')) {
    refreshAuthorizationHeader()
    void syncUser()
  }
  scheduleLocationTracking()
}

function hide(): void {
  clearTimeout(locationTimer)
  const wanted = readStored('changeIconNum')
  if (readDevice().os !== 'android' || !wanted || String(wanted) === String(readStored('currentIconNum')))
    return
  phone.app?.setIcon(String(wanted)).then(
    () => writeStored('currentIconNum', wanted),
    error => console.warn('changeIcon', error),
  )
}

// ---- Pages requested by links and push messages

function readLaunchArguments(): void {
  const target = targetOfLink(takeLaunchArguments())
  if (target)
    openStartupTarget(target)
}

function openStartupTarget(text: string): void {
  const target = validateStartupTarget(text)
  if (!target)
    return
  if (readStored('startupGateActive')) {
    writeStored('startupPendingTarget', target)
    emit('startupDirectTargetReceived', target)
  }
  else if (`/${pageStack().at(-1)?.route}` !== target.split('?')[0]) {
    void openPage(target)
  }
}

// ---- Services that need the user's consent

let services: Promise<void> | undefined

/** Starts the services only once. If that fails, the next call tries again. */
async function ensurePostConsentServices(): Promise<void> {
  if (!hasPrivacyConsent())
    return
  services ??= startPostConsentServices().catch((error) => {
    console.error('post-consent service initialization failed', error)
    services = undefined
  })
  return services
}

async function startPostConsentServices(): Promise<void> {
  ensureDeviceId()
  whenEvent('oauth', () => void bindPushDeviceAfterLogin())
  whenEvent('oauth', () => void offerNewUserGuide())
  markPriceUpdateDate()
  await loadAnalytics().catch(error => console.error('native startup plugin initialization failed', error))
  void afterFirstContent().then(() => {
    void refreshOpenScreenAd()
    void syncUser()
  })
  initPageSwitchListener()
}

function keepDeviceId(id: string): string {
  writeStored('loginDeviceId', id)
  refreshDeviceIdHeader()
  return id
}

const ensureDeviceId = () => keepDeviceId(validDeviceId(readStored('loginDeviceId')) ?? newDeviceId())

const bindDevice = (device_id: string, user_id: string | number | null) => accountApi.insertPushDeviceId({ device_id, user_id, type: '1' })

async function registerPushClientId(): Promise<void> {
  await afterFirstContent()
  const logFailure = (error: unknown) => console.error('push client id initialization failed', error)
  const clientId = await phone.push?.clientId().catch(logFailure)
  const id = keepDeviceId(validDeviceId(clientId) ?? validDeviceId(readStored('loginDeviceId')) ?? newDeviceId())
  bindDevice(id, userId() ?? null).catch(logFailure)
  scheduleLocationTracking()
}

async function bindPushDeviceAfterLogin(): Promise<void> {
  const user = userId()
  if (user)
    await bindDevice(ensureDeviceId(), user).catch(error => console.warn('登录后绑定推送设备失败', error))
}

let locationTimer: ReturnType<typeof setTimeout> | undefined

function scheduleLocationTracking(): void {
  clearTimeout(locationTimer)
  locationTimer = setTimeout(() => void trackUserLocation({ force: true }), 1500)
}
