import type { StoredValues } from './storage'
import { readDraft, signedInUser, writeDraft } from './storage'

/**
 * Turns what nobody else may read, such as the number of an identity card, into a text that only this app on this phone
 * turns back: for a draft that stays, or for the address of the next page. Where the phone can't do that, the value stays
 * in memory.
 */
export async function seal(value: unknown): Promise<string> {
  try {
    const start = crypto.getRandomValues(new Uint8Array(startLength))
    const sealed = await crypto.subtle.encrypt({ name, iv: start }, await readKey(), new TextEncoder().encode(JSON.stringify(value)))
    return btoa(String.fromCharCode(...start, ...new Uint8Array(sealed)))
  }
  catch {
    inMemory.push(value)
    return `${memoryMark}${inMemory.length - 1}`
  }
}

/** Nothing when the text was never sealed here. */
export async function unseal<T>(text = ''): Promise<T | undefined> {
  if (text.startsWith(memoryMark))
    return inMemory[Number(text.slice(memoryMark.length))] as T | undefined
  try {
    const bytes = Uint8Array.from(atob(text), sign => sign.charCodeAt(0))
    const value = await crypto.subtle.decrypt({ name, iv: bytes.slice(0, startLength) }, await readKey(), bytes.slice(startLength))
    return JSON.parse(new TextDecoder().decode(value)) as T
  }
  catch {
    return undefined
  }
}

type SealedKey = { [Key in keyof StoredValues]: StoredValues[Key] extends string ? Key : never }[keyof StoredValues]

/** A draft that nobody can read in the phone's storage. */
export const sealDraft = async (key: SealedKey, value: unknown, owner = signedInUser()): Promise<boolean> =>
  writeDraft(key, await seal(value) as StoredValues[typeof key], owner)

/** Earlier versions sealed nothing. */
export async function openDraft<T>(key: SealedKey): Promise<T | undefined> {
  const draft: unknown = readDraft(key)
  return typeof draft === 'string' ? unseal<T>(draft) : draft as T | undefined
}

const name = 'AES-GCM'
const startLength = 12
const memoryMark = `memory:${Math.random()}:` // the next run of the app has other values at these places
const inMemory: unknown[] = []

/** The browser keeps the key and gives it to nobody, not even to this code. */
async function readKey(): Promise<CryptoKey> {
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
