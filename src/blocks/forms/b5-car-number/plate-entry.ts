import { plateLength } from '../plate-keys'

/** A plate being typed: the character in each cell, or an empty text, and the index of the cell that the next key fills. */
export interface PlateEntry { readonly cells: readonly string[]; readonly active: number }

export function startEntry(plate: string | null): PlateEntry {
  const characters = [...plate ?? ''].slice(0, plateLength)
  return {
    cells: Array.from({ length: plateLength }, (_, index) => characters[index] ?? ''),
    active: Math.min(characters.length, plateLength - 1),
  }
}

const write = (cells: readonly string[], index: number, character: string) => cells.map((old, other) => other === index ? character : old)

export const typeCharacter = ({ cells, active }: PlateEntry, character: string): PlateEntry =>
  ({ cells: write(cells, active, character), active: Math.min(active + 1, plateLength - 1) })

/** Deletes the character in the active cell or, if that is empty, the one before it. The next key fills the emptied cell. */
export function eraseCharacter({ cells, active }: PlateEntry): PlateEntry {
  const index = cells[active] ? active : Math.max(active - 1, 0)
  return { cells: write(cells, index, ''), active: index }
}
