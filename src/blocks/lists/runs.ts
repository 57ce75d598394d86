/** Rows that the browser leaves out together while they are far from the screen. */
export interface Run { readonly id: number; readonly keys: readonly unknown[] }

/**
 * Parts rows into runs of so many; the first one may be shorter. A row stays in its run, with all that is open in it, while others
 * come, go and move around it.
 */
export function dealRuns(keys: readonly unknown[], before: readonly Run[], length: number, first = length): Run[] {
  const runOf = new Map(before.flatMap(({ id, keys }) => keys.map(key => [key, id] as const)))
  const runs: { id: number; keys: unknown[] }[] = []
  const taken = new Set<number>()
  let unused = Math.max(-1, ...before.map(({ id }) => id)) + 1
  keys.forEach((key, place) => {
    const last = runs.at(-1)
    const own = runOf.get(key)
    const next = runOf.get(keys[place + 1])
    const isStray = own === undefined || (next !== undefined && next !== own)
    if (last && (own === last.id || next === last.id || (isStray && last.keys.length < (runs.length > 1 ? length : first))))
      return void last.keys.push(key)
    const id = [isStray ? next : own, own].find(id => id !== undefined && !taken.has(id)) ?? unused++
    taken.add(id)
    runs.push({ id, keys: [key] })
  })
  return runs
}
