/** Rows that the browser renders together. */
export interface Chunk { readonly id: number; readonly keys: readonly unknown[] }

/**
 * Divides rows into chunks of about `length` rows. When some rows are added, removed or moved, most others stay in their chunks,
 * and so keep their state.
 */
export function chunkRows(keys: readonly unknown[], before: readonly Chunk[], length: number, first = length): Chunk[] {
  const chunkIdOf = new Map(before.flatMap(({ id, keys }) => keys.map(key => [key, id] as const)))
  const chunks: { id: number; keys: unknown[] }[] = []
  const taken = new Set<number>()
  let unused = Math.max(-1, ...before.map(({ id }) => id)) + 1
  keys.forEach((key, index) => {
    const last = chunks.at(-1)
    const own = chunkIdOf.get(key)
    const next = chunkIdOf.get(keys[index + 1])
    const isStray = own === undefined || (next !== undefined && next !== own)
    if (last && (own === last.id || next === last.id || (isStray && last.keys.length < (chunks.length > 1 ? length : first))))
      return void last.keys.push(key)
    const id = [isStray ? next : own, own].find(id => id !== undefined && !taken.has(id)) ?? unused++
    taken.add(id)
    chunks.push({ id, keys: [key] })
  })
  return chunks
}
