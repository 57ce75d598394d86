import type { StoredValues } from './storage'
import { readDraft, removeStored, signedInUser, writeDraft } from './storage'

/**
 * Turns what nobody else may read, such as the number of an identity card, into a text that only this app on this phone
 * turns back: for a draft that stays, or for the address of the next page. Where the phone can't do that, the value stays
 * in memory.
 */
export async function seal(value: unknown): Promise<string> {
  const text = JSON.stringify(value) // as it is now
  try {
    const start = crypto.getRandomValues(new Uint8Array(startLength))
    const sealed = await crypto.subtle.encrypt({ name, iv: start }, await readKey(), new TextEncoder().encode(text))
    return btoa(toBinaryString(start) + toBinaryString(new Uint8Array(sealed)))
  }
  catch {
    inMemory.push(text)
    return `${memoryMark}${inMemory.length - 1}`
  }
}

/** One by one: no engine takes a long list of arguments, and iPhones the shortest. */
const toBinaryString = (bytes: Uint8Array): string => bytes.reduce((signs, byte) => signs + String.fromCharCode(byte), '')

/** Nothing when the text was never sealed here. */
export async function unseal<T>(text = ''): Promise<T | undefined> {
  try {
    if (text.startsWith(memoryMark))
      return JSON.parse(inMemory[Number(text.slice(memoryMark.length))]!) as T
    const bytes = Uint8Array.from(atob(text), sign => sign.charCodeAt(0))
    const value = await crypto.subtle.decrypt({ name, iv: bytes.slice(0, startLength) }, await readKey(), bytes.slice(startLength))
    return JSON.parse(new TextDecoder().decode(value)) as T
  }
  catch {
    return undefined
  }
}

export type SealedKey = { [Key in keyof StoredValues]: StoredValues[Key] extends string ? Key : never }[keyof StoredValues]

const beingSealed = new Map<SealedKey, Promise<string>>()

/** A draft that nobody can read in the phone's storage, unless a newer one comes, or it is dropped, before it is sealed. */
export async function writeSealedDraft(key: SealedKey, value: unknown, owner = signedInUser()): Promise<void> {
  const sealed = seal(value)
  beingSealed.set(key, sealed)
  const text = await sealed
  if (beingSealed.get(key) === sealed)
    writeDraft(key, text as StoredValues[typeof key], owner)
}

/** Earlier versions sealed nothing. */
export async function readSealedDraft<T>(key: SealedKey): Promise<T | undefined> {
  await beingSealed.get(key)
  const draft: unknown = readDraft(key)
  return typeof draft === 'string' ? unseal<T>(draft) : draft as T | undefined
}

export function dropDraft(key: SealedKey): void {
  beingSealed.delete(key)
  removeStored(key)
}

const name = 'AES-GCM'
const startLength = 12
const memoryMark = `memory:${Math.random()}:` // the next run of the app has other values at these places
const inMemory: string[] = []

let ownKey: Promise<CryptoKey> | undefined
const readKey = () => ownKey ??= findKey().catch((error) => {
  ownKey = undefined
  throw error
})

/** The browser keeps the key and gives it to nobody, not even to this code. */
async function findKey(): Promise<CryptoKey> {
  const opening = indexedDB.open('seal')
  opening.onupgradeneeded = () => opening.result.createObjectStore('keys')
  const database = await settled(opening)
  const keys = () => database.transaction('keys', 'readwrite').objectStore('keys')
  try {
    const known = await settled<CryptoKey | undefined>(keys().get('own'))
    if (known)
      return known
    const key = await crypto.subtle.generateKey({ name, length: 256 }, false, ['encrypt', 'decrypt'])
    await settled(keys().add(key, 'own'))
    return key
  }
  finally {
    database.close()
  }
}

const settled = <T>(request: IDBRequest<T>) => new Promise<T>((resolve, reject) => {
  request.onsuccess = () => resolve(request.result)
  request.onerror = () => reject(request.error)
})
