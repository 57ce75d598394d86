import { expect, it } from 'vitest'
import { readEntry } from './entry'

it.each([
  ['the first digit', '', '1', '', '1'],
  ['another one', '123', '•••4', '', '1234'],
  ['digits of a Chinese keyboard', '1', '•２３', '', '123'],
  ['a letter', '123', '•••a', '', '123'],
  ['a digit too many', '123456', '••••••7', '', '123456'],
  ['a pasted code', '', '12-34-56-78', '', '123456'],
  ['a deletion', '1234', '•••', '', '123'],
  ['everything deleted', '1234', '', '', ''],
  ['a digit in the middle', '1245', '••3', '••', '12345'],
  ['a deletion in the middle', '12345', '••', '••', '1245'],
  ['a selection typed over', '123456', '••9', '•', '1296'],
])('takes %s', (_, entry, before, after, result) => {
  expect(readEntry(entry, before, after, 6)).toBe(result)
})
