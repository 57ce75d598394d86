import { expect, it } from 'vitest'
import { hashFields, holds, isSame, matchesHashes } from './sent-values'

it('finds everything that was sent in the record, whatever form the back end gave it', () => {
  const record = { id: 7, price: 600, card: '6222021234567890123', tags: ['块煤'], place: { city: '太原' }, isDefault: 1, weight: null }
  expect(holds(record, { price: '0600.0', isDefault: true, weight: '', place: { city: ' \u202A太原\u202C' }, tags: ['块煤'], unknown: undefined })).toBe(true)
  for (const other of [{ price: '600.01' }, { card: '6222021234567890124' }, { tags: [] }, { tags: ['块煤', '籽煤'] }, { place: { city: '' } }, { remark: '急' }])
    expect(holds(record, other), JSON.stringify(other)).toBe(false)
  for (const none of [undefined, null, {}])
    expect(holds(none, { remark: '' })).toBe(false)
})

it('recognises a new record by its hashes, though the back end adds to it and leaves out what the list doesn\'t need', () => {
  const hashes = hashFields({ id: 3, amount: '100.50', price_type: '', remark: '急' })
  expect(matchesHashes({ id: 88, amount: 100.5, price_type: '一票' }, hashes)).toBe(true)
  expect(matchesHashes({ id: 88, amount: 100, remark: '急' }, hashes)).toBe(false)
  expect(() => matchesHashes({ id: 3, sum: 100.5 }, hashes)).toThrow()
  expect(isSame(hashes, hashFields({ id: '3', remark: '急', amount: 100.5 }))).toBe(true)
  expect(isSame(hashes, hashFields({ id: 3, amount: 100.5 }))).toBe(false)
})
