import { beforeEach, expect, it, vi } from 'vitest'
import { extractUserData, persistStored, readStored, writeStored } from './storage'

declare module './storage' {
  interface StoredValues {
    guard: string[]
  }
}

const disk = new Map<string, string>()
let room = 0

beforeEach(() => {
  disk.clear()
  room = 20
  vi.stubGlobal('localStorage', Object.create({
    getItem: (key: string) => disk.get(key) ?? null,
    removeItem: (key: string) => disk.delete(key),
    setItem(key: string, text: string) {
      if (text.length > room)
        throw new Error('QuotaExceededError')
      disk.set(key, text)
    },
  }))
  return () => vi.unstubAllGlobals()
})

it('keeps the previous value when the phone is full, also after a restart', () => {
  expect(persistStored('guard', ['paid'])).toBe(true)
  expect(persistStored('guard', ['paid', 'a payment too many'])).toBe(false)
  expect([disk.get('guard'), readStored('guard')]).toEqual(['["paid"]', ['paid']])
  expect(persistStored('guard', undefined)).toBe(true)
  expect(disk.has('guard')).toBe(false)
})

it('leaves values under a user\'s id in storage, or a payment could be made twice', () => {
  room = 0
  const keys = ['payments:7', 'zurPayHints:7:K12', 'unanswered:comment 5:7', 'letter:draft 2', 'letter2']
  keys.forEach(key => writeStored(key as 'guard', ['sent']))
  expect(Object.keys(extractUserData([]))).toEqual(['letter:draft 2', 'letter2'])
})
