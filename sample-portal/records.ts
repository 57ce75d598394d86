import { AsyncLocalStorage } from 'node:async_hooks'

/**
 * The records of the sample back end, kept in memory.
 *
 * A world is one complete set of records with its own clock. People share the world "main"; a journey sends a cookie
 * `sample-world=<any name>` and has one to itself. Every world begins with the sample records.
 */
interface World {
  tables: Map<string, Map<string, any>>
  /** The last generated id. No id is generated twice, so that a new record doesn't get what belonged to a removed one. */
  lastNumber: number
  /** Milliseconds between the real clock and this world's. */
  clockShift: number
}

// Kept outside the module, so that the records survive when the code is edited and reloaded.
const worlds: Map<string, World> = ((globalThis as any).samplePortalWorlds ??= new Map())
const current: AsyncLocalStorage<string> = ((globalThis as any).sampleWorldName ??= new AsyncLocalStorage())

export const inWorld = <Result>(name: string, run: () => Result): Result => current.run(name, run)

export const worldName = () => current.getStore() ?? 'main'

function world(): World {
  const name = worldName()
  let found = worlds.get(name)
  if (!found)
    worlds.set(name, found = { tables: new Map(), lastNumber: 1_000_000, clockShift: 0 })
  return found
}

/** Starts again: the sample records are created anew when they are next read. */
export function resetWorld() {
  worlds.delete(worldName())
}

export const now = () => new Date(Date.now() + world().clockShift)

export function setClock(time: Date) {
  world().clockShift = time.getTime() - Date.now()
}

export type Id = number | string

/** The next id, for a record that also needs it in another field. */
export const newId = () => ++world().lastNumber

const readers = new Map<string, () => unknown[]>()

export const collectionNames = () => [...readers.keys()].sort()

/** All records of a collection, as /control/records shows them. */
export const recordsOf = (name: string) => readers.get(name)?.()

/**
 * Records of one kind. `first` creates the sample records when they are first read; it may read other collections.
 * Rows are live: changing a field changes the record.
 */
export function collection<Row extends { id: Id }>(name: string, first: () => Row[] = () => []) {
  const table = (): Map<string, Row> => {
    const { tables } = world()
    let rows = tables.get(name)
    if (!rows) {
      rows = new Map(first().map(row => [String(row.id), row]))
      tables.set(name, rows)
    }
    return rows
  }
  readers.set(name, () => [...table().values()])
  return {
    all: () => [...table().values()],
    get: (id: unknown) => table().get(String(id)),
    find: (test: (row: Row) => boolean) => [...table().values()].find(test),
    where: (test: (row: Row) => boolean) => [...table().values()].filter(test),
    /** Without an id the record gets the next one. */
    add(row: Omit<Row, 'id'> & { id?: Id }): Row {
      const added = { ...row, id: row.id ?? newId() } as Row
      table().set(String(added.id), added)
      return added
    },
    change(id: unknown, changes: Partial<Row>): Row | undefined {
      const row = table().get(String(id))
      return row && Object.assign(row, changes)
    },
    remove: (id: unknown) => table().delete(String(id)),
  }
}
