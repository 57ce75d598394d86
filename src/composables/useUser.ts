import { shallowRef } from 'vue'
import type { ShallowRef } from 'vue'
import { buyerUserApi } from '@/api/buyer-user'
import { refreshAuthorizationHeader } from '@/api/client'
import type { BuyerCompany, UserInfo } from '@/api/records/user'
import type { ApiResponse, Id } from '@/api/types'
import { handStorageTo, signOut } from '@/api/session'
import { abortIfPageLeft, currentAccount, handPagesTo, readStored, signedInUser, toastAndStop, whenStored, withLoadingBar, writeStored } from '@/platform'
import { invalidateData } from '@/platform/changes'
import { HandledError } from '@/platform/errors'
import { beforeSending, failWithToast } from './before-sending'

/** The signed-in user, always up to date with the stored one. */
export function useUser(): Readonly<ShallowRef<UserInfo | undefined>> {
  const user = shallowRef<UserInfo>()
  const read = () => void (user.value = readStored('userInfo'))
  read()
  whenStored('userInfo', read)
  return user
}

/** Undefined while nobody is signed in. For keys on the phone, `signedInUser` returns the user's id as a text. */
export const userId = (): Id | undefined => readStored('userInfo')?.id
export const companyId = (): Id | undefined => readStored('userInfo')?.buyerCompany?.id

/**
 * The company that a form is filled in for: the current one when the form is opened or, if there is none yet, one that the user
 * gets later. It stays the same when the user changes the company meanwhile, so that the form isn't sent for another one.
 */
export function useFormCompany(): () => Id | undefined {
  let company = companyId()
  return () => company ??= companyId()
}

/**
 * For requests that apply to the current company, often without naming it, such as setting its payment password. The returned
 * function throws if the company has changed since the form was opened, perhaps on another phone, or if that can't be checked.
 */
export function useSameCompany(): () => Promise<void> {
  const company = useFormCompany()
  return () => requireCompany(company)
}

/** Throws unless this is still the user's company. `failureText` names what hasn't been done, if something else has been done before. */
export async function requireCompany(company: () => Id | undefined, failureText?: string): Promise<void> {
  const user = signedInUser()
  const isKnown = await abortIfPageLeft(beforeSending(withLoadingBar(refetchUser()), undefined, failureText))
  if (user && !signedInUser())
    throw new HandledError('The session has ended, and the login is open')
  if (user && !isKnown)
    failWithToast(failureText)
  if (companyId() !== company())
    toastAndStop('当前企业已切换，请重新打开页面')
}

/** Stores the user, but not the identity papers. */
export function storeUser(user: UserInfo): void {
  const token = user.token ?? readStored('token')
  const company = user.buyerCompany as BuyerCompany & Record<'legal_person_id_card_expiration_date' | 'id_card_photo_b', string> | undefined
  if (!company)
    return void writeStored('userInfo', { ...user, token })
  const { legal_person_id_card, legal_person_id_card_expiration_date, id_card_photo_a, id_card_photo_b, ...buyerCompany } = company
  writeStored('userInfo', { ...user, token, buyerCompany: { ...buyerCompany, ...id_card_photo_a && { id_card_photo_a: '已上传' } } })
}

/**
 * Completes every login. Pages and drafts of another user don't stay. If nobody was signed in before, the caller
 * emits the event `oauth` afterwards.
 */
export async function completeLogin(user: UserInfo): Promise<void> {
  const id = String(user.id)
  if (signedInUser() && signedInUser() !== id)
    signOut()
  await handStorageTo(id)
  storeUser(user)
  writeStored('token', user.token ?? '')
  refreshAuthorizationHeader()
  invalidateData() // responses to a guest contain less
  await handPagesTo(id)
}

/** Loads the user again, whose rights and company may have changed. False when that fails, or nobody is signed in. */
export async function refetchUser(read?: () => Promise<ApiResponse<UserInfo>>): Promise<boolean> {
  const before = readStored('userInfo')
  if (!before?.id)
    return false
  const answer = await (read?.() ?? buyerUserApi.getBuyerUser({ id: before.id })).catch(() => undefined)
  // Meanwhile the user may have signed out or changed the company.
  const isUntouched = JSON.stringify(readStored('userInfo')) === JSON.stringify(before)
  if (answer?.ok && answer.data && isUntouched)
    storeUser({ ...answer.data, token: before.token })
  return Boolean(answer?.ok && answer.data)
}

/**
 * For requests that are sent for a company. A refusal may mean that the user has changed the company on another phone. Loading
 * the user again keeps the form from being refused once more when it is opened the next time.
 */
export async function refetchUserIfRefused<Answer extends ApiResponse<unknown>>(sending: Promise<Answer>): Promise<Answer> {
  const answer = await sending
  if (!answer.ok)
    void refetchUser()
  return answer
}

/**
 * Checks whether the user has changed the company on another phone. If so, the page on top loads its data again. If the session
 * has ended, the user isn't asked to sign in: they may only want to look at prices.
 */
export async function syncUser(): Promise<void> {
  const account = currentAccount()
  await refetchUser(buyerUserApi.lookUpUser)
  if (signedInUser() && currentAccount() !== account)
    await handPagesTo(signedInUser())
}

/** Loads the user again. Returns the stored user if that fails. */
export async function refreshUser(): Promise<UserInfo | undefined> {
  await refetchUser()
  return readStored('userInfo')
}
