/** What the app keeps on the phone, by key. Whoever owns a key declares it here, beside its own code. */
export interface StoredValues {}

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

function writeText(key: string, text: string | null): boolean {
  try {
    if (text === null)
      localStorage.removeItem(key)
    else
      localStorage.setItem(key, text)
    unkept.delete(key)
    return true
  }
  catch {
    unkept.set(key, text)
    return false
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

export function removeStored(key: keyof StoredValues): void {
  writeText(key as string, null)
  if (readText(ownerOf(key as string)) !== null)
    writeText(ownerOf(key as string), null)
}

function signedInUser(): string {
  const user = parse(readText('userInfo')) as { id?: unknown } | null | undefined
  return String(user?.id ?? '')
}

/** Personal data of a form under way: another user who signs in on this phone reads nothing, and the draft goes. */
export function readDraft<K extends keyof StoredValues>(key: K): StoredValues[K] | undefined {
  if (parse(readText(ownerOf(key as string))) === signedInUser())
    return readStored(key)
  removeStored(key)
}

export function writeDraft<K extends keyof StoredValues>(key: K, value: StoredValues[K]): boolean {
  return writeText(ownerOf(key as string), JSON.stringify(signedInUser())) && writeStored(key, value)
}
