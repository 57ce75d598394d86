import type { PhoneValues } from '@/platform'
import { emit, extractUserData, readStored, removeStored, restoreGuestDrafts, restoreUserData, seal, signedInUser, unseal, writeStored } from '@/platform'

declare module '@/platform/storage' {
  interface StoredValues {
    /** Whose everything is that is stored: it waits for them while nobody is signed in. */
    lastUser: string
    /** What they have left, sealed. */
    leftByUser: string
  }
}
declare module '@/platform/events' {
  interface AppEvents {
    /** Nobody is signed in any more: what is kept in memory for the user ends here. */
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

/** Whoever looks at the phone now begins as a buyer, and reads nothing of what the user has searched, written or filled in. */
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

/** Before `user` is signed in: who was here last finds everything again, anybody else only what was begun since, by nobody known. */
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
