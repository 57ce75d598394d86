import { plateLength } from '../plate-keys'

/** A plate being typed: one sign or nothing in each cell, and the cell that the next key fills. */
export interface PlateEntry { readonly cells: readonly string[]; readonly active: number }

export function startEntry(plate: string | null): PlateEntry {
  const characters = [...plate ?? ''].slice(0, plateLength)
  return {
    cells: Array.from({ length: plateLength }, (_, place) => characters[place] ?? ''),
    active: Math.min(characters.length, plateLength - 1),
  }
}

const write = (cells: readonly string[], place: number, sign: string) => cells.map((old, other) => other === place ? sign : old)

export const typeCharacter = ({ cells, active }: PlateEntry, sign: string): PlateEntry =>
  ({ cells: write(cells, active, sign), active: Math.min(active + 1, plateLength - 1) })

/** Takes the sign in the active cell, or else the one before it. The next key fills the cell that was emptied. */
export function eraseCharacter({ cells, active }: PlateEntry): PlateEntry {
  const place = cells[active] ? active : Math.max(active - 1, 0)
  return { cells: write(cells, place, ''), active: place }
}
