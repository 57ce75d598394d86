import type { Listeners, Stop } from './lifetime'
import { listen, notify } from './lifetime'

/**
 * What the app keeps on the phone for the signed-in user, by key. Whoever owns a key declares it here, beside its own code.
 * When the user signs out, it waits for them, sealed; when another one comes, it goes.
 *
 * A key that has its user's id after a colon, as `payments:${string}`, stays in any case: so does whatever keeps money from being
 * paid twice. Everybody can find it there, so it tells of no names, numbers or places, unless it is written as a draft.
 */
export interface StoredValues extends PhoneValues {}

/** What is the phone's own, whoever uses it. The compiler asks for these keys in src/api/session.ts as well. */
export interface PhoneValues {}

// Holds what the device refused to keep, until the app ends.
const unkept = new Map<string, string | null>()
const ownerOf = (key: string) => `${key}:owner`

function readText(key: string): string | null {
  if (unkept.has(key))
    return unkept.get(key)!
  try {
    return localStorage.getItem(key)
  }
  catch {
    return null
  }
}

const listeners = new Map<string, Listeners<[]>>()

/** Runs after each change of the stored value, whoever made it. */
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
    unkept.delete(key)
    return true
  }
  catch {
    unkept.set(key, text)
    return false
  }
}

/** A full phone still forgets: else what was true before, or another user's, would be back with the next start. */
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
 * For what keeps something from being done twice: it has to be on the phone before the request leaves, or nothing is sent.
 * False when the device refuses; what was kept before then stays.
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

/** Takes out of storage what belongs to its user alone: all but the phone's own keys, and those that name a user. */
export function extractUserData(ofPhone: readonly string[]): Record<string, string> {
  const keys = [...new Set([...unkept.keys(), ...storedKeys()])].filter(key => !ofPhone.includes(key) && !namesUser(key))
  const taken = Object.fromEntries(keys.map(key => [key, readText(key) ?? 'null']))
  keys.forEach(key => writeText(key, null))
  return taken
}

/** A form that was begun meanwhile is newer than the draft. */
export function restoreUserData(taken: Record<string, string>): void {
  const drafts = Object.keys(taken).filter(key => readText(ownerOf(key)) !== null).flatMap(key => [key, ownerOf(key)])
  for (const [key, text] of Object.entries(taken)) {
    if (!drafts.includes(key))
      writeText(key, text)
  }
}

/** Drafts of another user stay taken. What was begun while nobody was signed in belongs to the next who does. */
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

/** The user and the company that they act for: rights and orders are the company's. Empty while nobody is signed in. */
export function currentAccount(): string {
  const user = parse(readText('userInfo')) as { id?: unknown; buyerCompany?: { id?: unknown } } | null | undefined
  return user?.id ? `${user.id} ${user.buyerCompany?.id ?? ''}` : ''
}

/** What was read by this account isn't the current one's. A guest's is everybody's, and stays when its account signs out. */
export const belongsToOtherAccount = (account: string): boolean => account !== '' && !['', account].includes(currentAccount())

/** The same, since their last login: what was asked with a token that had ended may have been answered as to a guest. */
export const currentSession = (): string => `${currentAccount()} ${parse(readText('token')) ?? ''}`

/**
 * Personal data of a form under way, for whoever wrote it: another user who signs in on this phone reads nothing, and the
 * draft goes. What was written before anybody signed in belongs to the next who does.
 */
export function readDraft<K extends keyof StoredValues>(key: K): StoredValues[K] | undefined {
  const owner = parse(readText(ownerOf(key as string)))
  const user = signedInUser()
  if (!owner || owner === user)
    return readStored(key)
  if (user)
    removeStored(key)
}

/** `owner` began it; once somebody else is signed in, nothing of it is kept. */
export function writeDraft<K extends keyof StoredValues>(key: K, value: StoredValues[K], owner = signedInUser()): boolean {
  if (![owner, ''].includes(signedInUser()))
    return false
  return writeText(ownerOf(key as string), JSON.stringify(owner)) && writeStored(key, value)
}
