import { expect, it } from 'vitest'
import type { PlateEntry } from './plate-entry'
import { eraseCharacter, startEntry, typeCharacter } from './plate-entry'

/** Presses the keys one after the other. "<" is the delete key. */
function type(keys: string, entry: PlateEntry): PlateEntry {
  return [...keys].reduce((entry, key) => key === '<' ? eraseCharacter(entry) : typeCharacter(entry, key), entry)
}

it.each([
  ['', '', '', 0],
  ['晋A12345', '', '晋A12345', 7],
  ['晋AD12345', '', '晋AD12345', 7],
  ['', '晋AD12345', '晋AD12345', 7],
  ['晋AD12345', '6', '晋AD12346', 7],
  ['', '<', '', 0],
  // The last character is corrected.
  ['', '晋A12346<5', '晋A12345', 7],
  ['晋AD12346', '<5', '晋AD12345', 7],
  ['晋A12345', '<<', '晋A123', 5],
  ['晋AD12345', '<<<<<<<<<', '', 0],
])('"%s" and the keys "%s" give "%s" with cell %i next', (start, keys, plate, active) => {
  const entry = type(keys, startEntry(start))
  expect([entry.cells.join(''), entry.active, entry.cells.length]).toEqual([plate, active, 8])
})

it('corrects one character in the middle', () => {
  const touched = { ...startEntry('晋A12345'), active: 3 }
  expect(type('9', touched).cells.join('')).toBe('晋A19345')
  expect(type('<9', touched).cells.join('')).toBe('晋A19345')
})
