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

/** The signed-in user as the screen should show it now. */
export function useUser(): Readonly<ShallowRef<UserInfo | undefined>> {
  const user = shallowRef<UserInfo>()
  const read = () => void (user.value = readStored('userInfo'))
  read()
  whenStored('userInfo', read)
  return user
}

/** Missing while nobody is signed in, or where they have no company. `signedInUser` gives the user's as a text, for keys on the phone. */
export const userId = (): Id | undefined => readStored('userInfo')?.id
export const companyId = (): Id | undefined => readStored('userInfo')?.buyerCompany?.id

/**
 * The company that a form is filled in for: the current one when it is opened, or the first that its user has. What was begun for
 * one is never sent for another, to which they may have changed meanwhile.
 */
export function useFormCompany(): () => Id | undefined {
  let company = companyId()
  return () => company ??= companyId()
}

/**
 * For what names no company and is done for the current one, such as its payment password: ends here when that has changed since
 * the form was opened, maybe on another phone, and when nobody tells whether it has.
 */
export function useSameCompany(): () => Promise<void> {
  const company = useFormCompany()
  return () => requireCompany(company)
}

/** Ends here unless that is still the user's company. `failureText` names what wasn't done, where something before it was. */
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

/** Keeps the user as the back end has just told, with the session that they have. Nobody's identity papers lie on a phone. */
export function storeUser(user: UserInfo): void {
  const token = user.token ?? readStored('token')
  const company = user.buyerCompany as BuyerCompany & Record<'legal_person_id_card_expiration_date' | 'id_card_photo_b', string> | undefined
  if (!company)
    return void writeStored('userInfo', { ...user, token })
  const { legal_person_id_card, legal_person_id_card_expiration_date, id_card_photo_a, id_card_photo_b, ...buyerCompany } = company
  writeStored('userInfo', { ...user, token, buyerCompany: { ...buyerCompany, ...id_card_photo_a && { id_card_photo_a: '已上传' } } })
}

/**
 * What every successful login does. Of another user nothing stays, neither a page nor a draft.
 * The event `oauth` is the caller's, once this has ended.
 */
export async function completeLogin(user: UserInfo): Promise<void> {
  const id = String(user.id)
  if (signedInUser() && signedInUser() !== id)
    signOut()
  await handStorageTo(id)
  storeUser(user)
  writeStored('token', user.token ?? '')
  refreshAuthorizationHeader()
  invalidateData() // a guest's answers are shorter
  await handPagesTo(id)
}

/** Reads the user anew: rights end, and companies change, while nobody looks. False when the back end doesn't tell. */
export async function refetchUser(read?: () => Promise<ApiResponse<UserInfo>>): Promise<boolean> {
  const before = readStored('userInfo')
  if (!before?.id)
    return false
  const answer = await (read?.() ?? buyerUserApi.getBuyerUser({ id: before.id })).catch(() => undefined)
  // Meanwhile the user may have left or changed the company.
  const isUntouched = JSON.stringify(readStored('userInfo')) === JSON.stringify(before)
  if (answer?.ok && answer.data && isUntouched)
    storeUser({ ...answer.data, token: before.token })
  return Boolean(answer?.ok && answer.data)
}

/**
 * For what is sent in a company's name: once it was refused, the phone learns of a change that was made on another one, or the
 * form would be refused again when it is opened anew.
 */
export async function refetchUserIfRefused<Answer extends ApiResponse<unknown>>(sending: Promise<Answer>): Promise<Answer> {
  const answer = await sending
  if (!answer.ok)
    void refetchUser()
  return answer
}

/**
 * They may have changed the company on another phone since this one was last looked at: what is open is read anew then. Whoever
 * only looks at prices isn't asked to sign in.
 */
export async function syncUser(): Promise<void> {
  const account = currentAccount()
  await refetchUser(buyerUserApi.lookUpUser)
  if (signedInUser() && currentAccount() !== account)
    await handPagesTo(signedInUser())
}

/** The user as the back end knows them now, or as they were last known. */
export async function refreshUser(): Promise<UserInfo | undefined> {
  await refetchUser()
  return readStored('userInfo')
}
