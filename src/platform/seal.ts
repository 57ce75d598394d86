import type { StoredValues } from './storage'
import { readDraft, removeStored, signedInUser, writeDraft } from './storage'

/**
 * Encrypts confidential data, such as the number of an identity card, into a text that only this app on this phone can decrypt
 * with `unseal`, for instance for a draft that stays on the phone, or for the address of the next page. Where the phone can't
 * encrypt, the value stays in memory and the text only refers to it.
 */
export async function seal(value: unknown): Promise<string> {
  const text = JSON.stringify(value) // before anything is awaited, since the value may change
  try {
    const iv = crypto.getRandomValues(new Uint8Array(ivLength))
    const sealed = await crypto.subtle.encrypt({ name, iv }, await readKey(), new TextEncoder().encode(text))
    return btoa(toBinaryString(iv) + toBinaryString(new Uint8Array(sealed)))
  }
  catch {
    inMemory.push(text)
    return `${memoryMark}${inMemory.length - 1}`
  }
}

/** One byte at a time: `String.fromCharCode` fails for long lists of arguments, on iPhones first. */
const toBinaryString = (bytes: Uint8Array): string => bytes.reduce((text, byte) => text + String.fromCharCode(byte), '')

/** Undefined when the text wasn't sealed by this app on this phone. */
export async function unseal<T>(text = ''): Promise<T | undefined> {
  try {
    if (text.startsWith(memoryMark))
      return JSON.parse(inMemory[Number(text.slice(memoryMark.length))]!) as T
    const bytes = Uint8Array.from(atob(text), character => character.charCodeAt(0))
    const value = await crypto.subtle.decrypt({ name, iv: bytes.slice(0, ivLength) }, await readKey(), bytes.slice(ivLength))
    return JSON.parse(new TextDecoder().decode(value)) as T
  }
  catch {
    return undefined
  }
}

export type SealedKey = { [Key in keyof StoredValues]: StoredValues[Key] extends string ? Key : never }[keyof StoredValues]

const beingSealed = new Map<SealedKey, Promise<string>>()

/** Stores a draft encrypted. Does nothing when a newer draft has been written, or the draft dropped, before the encryption was finished. */
export async function writeSealedDraft(key: SealedKey, value: unknown, owner = signedInUser()): Promise<void> {
  const sealed = seal(value)
  beingSealed.set(key, sealed)
  const text = await sealed
  if (beingSealed.get(key) === sealed)
    writeDraft(key, text as StoredValues[typeof key], owner)
}

/** Also reads drafts of earlier versions, which weren't encrypted. */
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
const ivLength = 12
const memoryMark = `memory:${Math.random()}:` // random, since these indexes mean nothing after a restart
const inMemory: string[] = []

let ownKey: Promise<CryptoKey> | undefined
const readKey = () => ownKey ??= findKey().catch((error) => {
  ownKey = undefined
  throw error
})

/** The browser stores the key and never reveals it, not even to this code. */
async function findKey(): Promise<CryptoKey> {
  const opening = indexedDB.open('seal')
  opening.onupgradeneeded = () => opening.result.createObjectStore('keys')
  const database = await resultOf(opening)
  const keys = () => database.transaction('keys', 'readwrite').objectStore('keys')
  try {
    const known = await resultOf<CryptoKey | undefined>(keys().get('own'))
    if (known)
      return known
    const key = await crypto.subtle.generateKey({ name, length: 256 }, false, ['encrypt', 'decrypt'])
    await resultOf(keys().add(key, 'own'))
    return key
  }
  finally {
    database.close()
  }
}

const resultOf = <T>(request: IDBRequest<T>) => new Promise<T>((resolve, reject) => {
  request.onsuccess = () => resolve(request.result)
  request.onerror = () => reject(request.error)
})
