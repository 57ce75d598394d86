import type { PhoneValues } from '@/platform'
import { emit, extractUserData, readStored, removeStored, restoreGuestDrafts, restoreUserData, seal, signedInUser, unseal, writeStored } from '@/platform'

declare module '@/platform/storage' {
  interface StoredValues {
    /** The id of the user who signed out last. */
    lastUser: string
    /** The encrypted data of `lastUser`. */
    leftByUser: string
  }
}
declare module '@/platform/events' {
  interface AppEvents {
    /** The user has signed out: data that is kept in memory for them must be cleared. */
    'logout-refresh': void
  }
}

const keysOfPhone = Object.keys({
  changeIconNum: true,
  currentIconNum: true,
  deviceId: true,
  developmentPhone: true,
  iosModel: true,
  loginDeviceId: true,
  moreFlag: true,
  newBaoJiao: true,
  openScreenAdConfig: true,
  openScreenAdRemoteAsset: true,
  recommendationChecked: true,
  startupAdEligible: true,
  startupGateActive: true,
  startupPendingTarget: true,
  startupPendingUpgrade: true,
  startupUpgradePrompted: true,
  startupVersionCheckDone: true,
  tipsIndentedState: true,
} satisfies Record<keyof PhoneValues, true>)

let sealing = Promise.resolve()

/**
 * Signs the user out, and encrypts their searches and drafts, so that nobody else who uses the phone can read them. The tab 我的
 * then shows the buyer's side again.
 */
export function signOut(): void {
  const user = signedInUser()
  for (const key of ['userInfo', 'token', 'roleValue', 'sellerBulkContractInfo'] as const)
    removeStored(key)
  if (user) {
    const left = extractUserData(keysOfPhone)
    writeStored('lastUser', user)
    sealing = seal(left).then(text => void writeStored('leftByUser', text))
  }
  emit('logout-refresh')
}

/**
 * Call this before `user` signs in. The user who signed out last gets their data back. Another user gets only the drafts that
 * were started since then, while nobody was signed in.
 */
export async function handStorageTo(user: string): Promise<void> {
  await sealing
  if (![undefined, user].includes(readStored('lastUser')))
    return restoreGuestDrafts(extractUserData(keysOfPhone))
  const sealed = readStored('leftByUser')
  if (!sealed)
    return
  restoreUserData(await unseal<Record<string, string>>(sealed) ?? {})
  removeStored('leftByUser')
}
