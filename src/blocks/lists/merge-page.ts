/*
 * For refreshing only a part of a long list: the rows near the screen. The others follow when the user scrolls to them. Rows are
 * identified by their ids.
 */

export const idOf = (row: unknown): unknown => (row as { id?: unknown } | null)?.id

/** The ids of all rows; undefined if one is missing or occurs twice. */
export function idsOf(rows: readonly unknown[]): Set<unknown> | undefined {
  const ids = new Set(rows.map(idOf))
  return ids.size === rows.length && !ids.has(undefined) ? ids : undefined
}

/** Drops the rows of a page that are among the last ones of the list. New rows at the top may have moved them to this page. */
export function withoutKnown<T>(page: readonly T[], last: readonly T[]): T[] {
  const known = idsOf(last)
  return page.filter(row => !known?.has(idOf(row)))
}

/** The smallest page of at least `size` rows that contains all rows from `first` to `last`. */
export function pageAround(first: number, last: number, size: number): { page: number; size: number } {
  let wanted = Math.max(size, last - first + 1)
  while (Math.floor(first / wanted) !== Math.floor(last / wanted))
    wanted++
  return { page: Math.floor(first / wanted) + 1, size: wanted }
}

/** The last index of the longest increasing subsequence. Rows outside that sequence have been moved. */
function endOfOrder(indexes: readonly number[]): number {
  const ends: number[] = []
  for (const index of indexes) {
    const at = ends.findIndex(end => end >= index)
    ends[at < 0 ? ends.length : at] = index
  }
  return ends.at(-1)!
}

/**
 * Replaces a part of the rows by a reloaded page. Rows deleted from that part disappear, new ones are added, and moved ones
 * appear only once. `start` is the index of the page's first row in the back end's list, which may have shifted. An unchanged row
 * keeps its object, so that it isn't rendered again, and a list without changes keeps its array.
 */
export function mergePage<T>(rows: T[], page: readonly T[], start: number, isEnd: boolean): T[] {
  const indexes = new Map(rows.map((row, index) => [idOf(row), index]))
  const near = page.flatMap(row => indexes.get(idOf(row)) ?? []).filter(index => Math.abs(index - start) <= 2 * page.length)
  const from = start === 0 ? 0 : near.length ? -endOfOrder(near.map(index => -index).reverse()) : start
  const to = isEnd ? rows.length : near.length ? endOfOrder(near) + 1 : from

  const isIn = new Set(page.map(idOf))
  const others = (part: readonly T[]) => part.filter(row => !isIn.has(idOf(row)))
  const kept = (row: T) => {
    const before = rows[indexes.get(idOf(row)) ?? -1]
    return before && JSON.stringify(before) === JSON.stringify(row) ? before : row
  }
  const merged = [...others(rows.slice(0, from)), ...page.map(kept), ...others(rows.slice(to))]
  return merged.length === rows.length && merged.every((row, index) => row === rows[index]) ? rows : merged
}
