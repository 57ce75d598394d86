import type { Listeners, Stop } from './lifetime'
import { listen, notify } from './lifetime'

/**
 * What the app stores on the phone, by key. Each module adds its own keys with `declare module`, next to its code. When the user
 * signs out, most values are encrypted and kept for them; when another user signs in, those are deleted.
 *
 * A key that contains the user's id after a colon, such as `payments:${string}`, stays in both cases, unless its value is written
 * as a draft. Use one for whatever keeps money from being paid twice. Anybody who has the phone could read a value that stays, so
 * it must not contain names, phone numbers or places.
 */
export interface StoredValues extends PhoneValues {}

/**
 * Values that belong to the phone, whoever uses it. Each of these keys must also be listed in src/api/session.ts; the compiler
 * reports a missing one.
 */
export interface PhoneValues {}

// Values that the device refused to store. They last until the app is closed.
const inMemory = new Map<string, string | null>()
const ownerOf = (key: string) => `${key}:owner`

function readText(key: string): string | null {
  if (inMemory.has(key))
    return inMemory.get(key)!
  try {
    return localStorage.getItem(key)
  }
  catch {
    return null
  }
}

const listeners = new Map<string, Listeners<[]>>()

/** Runs each time the app has stored or removed the value. */
export function whenStored(key: keyof StoredValues, run: () => void): Stop {
  const own = listeners.get(key as string) ?? new Set()
  listeners.set(key as string, own)
  return listen(own, run)
}

function writeText(key: string, text: string | null): boolean {
  const isKept = tryToWrite(key, text)
  notify(listeners.get(key) ?? new Set())
  return isKept
}

function tryToWrite(key: string, text: string | null): boolean {
  try {
    if (text === null)
      localStorage.removeItem(key)
    else
      keep(key, text)
    inMemory.delete(key)
    return true
  }
  catch {
    inMemory.set(key, text)
    return false
  }
}

/**
 * Stores a text. When the phone is full, the old value is still removed: it is outdated or belongs to another user, and must not
 * be back after the next start.
 */
function keep(key: string, text: string): void {
  try {
    localStorage.setItem(key, text)
  }
  catch (error) {
    localStorage.removeItem(key)
    throw error
  }
}

function parse(text: string | null): unknown {
  try {
    return text === null ? undefined : JSON.parse(text)
  }
  catch {
    return undefined
  }
}

/** A new copy of the stored value; a missing or damaged one is undefined. */
export function readStored<K extends keyof StoredValues>(key: K): StoredValues[K] | undefined {
  return (parse(readText(key as string)) ?? undefined) as StoredValues[K] | undefined
}

/** False when the device refuses; the value then holds until the app ends. */
export function writeStored<K extends keyof StoredValues>(key: K, value: StoredValues[K]): boolean {
  return value === undefined ? writeText(key as string, null) : writeText(key as string, JSON.stringify(value))
}

/**
 * For records that keep something from being done twice: they must be stored before the request is sent. False when the device
 * refuses; the previous value then stays, and the caller must not send anything.
 */
export function persistStored<K extends keyof StoredValues>(key: K, value: StoredValues[K] | undefined): boolean {
  const before = readText(key as string)
  const isKept = writeText(key as string, value === undefined ? null : JSON.stringify(value))
  if (!isKept)
    writeText(key as string, before)
  return isKept
}

export function removeStored(key: keyof StoredValues): void {
  writeText(key as string, null)
  if (readText(ownerOf(key as string)) !== null)
    writeText(ownerOf(key as string), null)
}

const namesUser = (key: string) => /[:_]\d+(?::|$)/.test(key) && !key.endsWith(ownerOf('')) && readText(ownerOf(key)) === null

/**
 * Removes the user's values from storage and returns them. The phone's own keys stay, and those with a user's id, except for
 * drafts.
 */
export function extractUserData(ofPhone: readonly string[]): Record<string, string> {
  const keys = [...new Set([...inMemory.keys(), ...storedKeys()])].filter(key => !ofPhone.includes(key) && !namesUser(key))
  const taken = Object.fromEntries(keys.map(key => [key, readText(key) ?? 'null']))
  keys.forEach(key => writeText(key, null))
  return taken
}

/** Puts a user's values back into storage, except drafts of forms that have been started again meanwhile. */
export function restoreUserData(taken: Record<string, string>): void {
  const drafts = Object.keys(taken).filter(key => readText(ownerOf(key)) !== null).flatMap(key => [key, ownerOf(key)])
  for (const [key, text] of Object.entries(taken)) {
    if (!drafts.includes(key))
      writeText(key, text)
  }
}

/**
 * Puts back only the drafts that were started while nobody was signed in: they belong to the next user who signs in. Drafts of
 * another user are dropped.
 */
export function restoreGuestDrafts(taken: Record<string, string>): void {
  const nobody = JSON.stringify('')
  for (const [key, text] of Object.entries(taken)) {
    if (taken[ownerOf(key)] === nobody) {
      writeText(ownerOf(key), nobody)
      writeText(key, text)
    }
  }
}

function storedKeys(): string[] {
  try {
    return Object.keys(localStorage)
  }
  catch {
    return []
  }
}

/** The user's id as a text; empty while nobody is signed in. */
export function signedInUser(): string {
  const user = parse(readText('userInfo')) as { id?: unknown } | null | undefined
  return String(user?.id ?? '')
}

/** Identifies the user and the company that they act for, to which rights and orders belong. Empty while nobody is signed in. */
export function currentAccount(): string {
  const user = parse(readText('userInfo')) as { id?: unknown; buyerCompany?: { id?: unknown } } | null | undefined
  return user?.id ? `${user.id} ${user.buyerCompany?.id ?? ''}` : ''
}

/**
 * Whether data that was loaded for `account` belongs to another user or company than the current one. Data loaded without a login
 * suits everybody, and data of a user who has signed out stays until the next login.
 */
export const belongsToOtherAccount = (account: string): boolean => account !== '' && !['', account].includes(currentAccount())

/**
 * The account together with its token, which changes with every login. Data that was requested with an expired token may be what
 * a guest gets, so it has to be loaded again after the login.
 */
export const currentSession = (): string => `${currentAccount()} ${parse(readText('token')) ?? ''}`

/**
 * Reads a draft, such as an unfinished form. Only the user who wrote it may see it: if another user has signed in, the draft is
 * deleted. A draft written while nobody was signed in belongs to the next user who signs in.
 */
export function readDraft<K extends keyof StoredValues>(key: K): StoredValues[K] | undefined {
  const owner = parse(readText(ownerOf(key as string)))
  const user = signedInUser()
  if (!owner || owner === user)
    return readStored(key)
  if (user)
    removeStored(key)
}

/** `owner` is the user who started the draft. Nothing is stored once another user is signed in. */
export function writeDraft<K extends keyof StoredValues>(key: K, value: StoredValues[K], owner = signedInUser()): boolean {
  if (![owner, ''].includes(signedInUser()))
    return false
  return writeText(ownerOf(key as string), JSON.stringify(owner)) && writeStored(key, value)
}
