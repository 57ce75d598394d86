export interface PlacedCard { key: unknown; column: 0 | 1 }

/** The cards that stay where they are: all before the first change. */
export function keepPlaced(placed: readonly PlacedCard[], keys: readonly unknown[]): readonly PlacedCard[] {
  const change = placed.findIndex((card, index) => index >= keys.length || card.key !== keys[index])
  return change < 0 ? placed : placed.slice(0, change)
}

/** The column for the next card: the shorter one or, if both are equally high, the one with fewer cards. */
export function shorterColumn(heights: readonly [number, number], placed: readonly PlacedCard[]): 0 | 1 {
  const [left, right] = heights
  const more = left - right || placed.filter(card => card.column === 0).length * 2 - placed.length
  return more > 0 ? 1 : 0
}
