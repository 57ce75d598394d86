/*
 * A long list that may be out of date is read again where the user looks, not whole: once they scroll on, what comes into
 * sight follows. Its rows are known by their ids.
 */

type Known = { id?: unknown } | null

/** Every row's id, or nothing where one has none of its own. */
export function idsOf(rows: readonly unknown[]): Set<unknown> | undefined {
  const ids = new Set(rows.map(row => (row as Known)?.id))
  return ids.size === rows.length && !ids.has(undefined) ? ids : undefined
}

/** The smallest page, not below the list's own, that holds all rows from the first to the last. */
export function pageAround(first: number, last: number, size: number): { page: number; size: number } {
  let wanted = Math.max(size, last - first + 1)
  while (Math.floor(first / wanted) !== Math.floor(last / wanted))
    wanted++
  return { page: Math.floor(first / wanted) + 1, size: wanted }
}

/** Where the longest ascending part of these places ends: what doesn't belong to it has moved. */
function endOfOrder(places: readonly number[]): number {
  const ends: number[] = []
  for (const place of places) {
    const at = ends.findIndex(end => end >= place)
    ends[at < 0 ? ends.length : at] = place
  }
  return ends.at(-1)!
}

/**
 * Puts a page that was read again into its place among the rows. What has gone meanwhile goes, what is new comes, and what has
 * moved stands once. `start` is the page's first place in the back end's list, which may have shifted; a row that is as it
 * was stays the same record, so that nothing is drawn anew.
 */
export function mergePage<T>(rows: readonly T[], page: readonly T[], start: number, isEnd: boolean): T[] {
  const idOf = (row: T) => (row as Known)?.id
  const places = new Map(rows.map((row, place) => [idOf(row), place]))
  const near = page.flatMap(row => places.get(idOf(row)) ?? []).filter(place => Math.abs(place - start) <= 2 * page.length)
  const from = start === 0 ? 0 : near.length ? -endOfOrder(near.map(place => -place).reverse()) : start
  const to = isEnd ? rows.length : near.length ? endOfOrder(near) + 1 : from

  const isIn = new Set(page.map(idOf))
  const others = (part: readonly T[]) => part.filter(row => !isIn.has(idOf(row)))
  const kept = (row: T) => {
    const before = rows[places.get(idOf(row)) ?? -1]
    return before && JSON.stringify(before) === JSON.stringify(row) ? before : row
  }
  return [...others(rows.slice(0, from)), ...page.map(kept), ...others(rows.slice(to))]
}
