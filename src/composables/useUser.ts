import { shallowRef } from 'vue'
import type { ShallowRef } from 'vue'
import { buyerUserApi } from '@/api/buyer-user'
import { refreshAuthorizationHeader } from '@/api/client'
import type { UserInfo } from '@/api/records/user'
import type { ApiResponse } from '@/api/types'
import { signOut } from '@/api/session'
import type { StoredValues } from '@/platform'
import { clearStored, handPagesTo, readStored, signedInUser, whenStored, writeStored } from '@/platform'

/** The signed-in user as the screen should show it now. */
export function useUser(): Readonly<ShallowRef<UserInfo | undefined>> {
  const user = shallowRef<UserInfo>()
  const read = () => void (user.value = readStored('userInfo'))
  read()
  whenStored('userInfo', read)
  return user
}

/** Stays on the phone, whoever uses it. Everything else that is stored is its user's. */
const keysOfPhone: readonly (keyof StoredValues)[] = [
  'changeIconNum',
  'currentIconNum',
  'deviceId',
  'developmentPhone',
  'iosModel',
  'loginDeviceId',
  'moreFlag',
  'newBaoJiao',
  'openScreenAdConfig',
  'openScreenAdRemoteAsset',
  'recommendationChecked',
  'startupAdEligible',
  'startupGateActive',
  'startupPendingTarget',
  'startupPendingUpgrade',
  'startupUpgradePrompted',
  'startupVersionCheckDone',
  'tipsIndentedState',
]

/** "coalBossGuideShown_1001" is read for that user alone. */
const namesItsUser = (key: string) => /[:_]\d/.test(key)

/**
 * What every successful login does. Of another user nothing stays, neither a page nor a draft.
 * The event `oauth` is the caller's, once this has ended.
 */
export async function keepSignedInUser(user: UserInfo): Promise<void> {
  const id = String(user.id)
  if (signedInUser() && signedInUser() !== id)
    signOut()
  if (![undefined, id].includes(readStored('lastUser')))
    clearStored(key => keysOfPhone.includes(key as keyof StoredValues) || namesItsUser(key))
  writeStored('userInfo', user)
  writeStored('token', user.token ?? '')
  refreshAuthorizationHeader()
  await handPagesTo(id)
}

/** Reads the user anew: rights end, and companies change, while nobody looks. False when the back end doesn't tell. */
export async function renewUser(read?: () => Promise<ApiResponse<UserInfo>>): Promise<boolean> {
  const before = readStored('userInfo')
  if (!before?.id)
    return false
  const answer = await (read?.() ?? buyerUserApi.getBuyerUser({ id: before.id })).catch(() => undefined)
  // Meanwhile the user may have left or changed the company.
  const isUntouched = JSON.stringify(readStored('userInfo')) === JSON.stringify(before)
  if (answer?.ok && answer.data && isUntouched)
    writeStored('userInfo', { ...answer.data, token: before.token })
  return Boolean(answer?.ok && answer.data)
}

/** The user as the back end knows them now, or as they were last known. */
export async function refreshUser(): Promise<UserInfo | undefined> {
  await renewUser()
  return readStored('userInfo')
}
