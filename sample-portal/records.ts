import { AsyncLocalStorage } from 'node:async_hooks'

/**
 * The records of the sample back end, kept in memory.
 *
 * A world is one complete set of records with its own clock. People share the world "main"; a journey sends a cookie
 * `sample-world=<any name>` and has one to itself. Every world begins with the same records.
 */
interface World {
  tables: Map<string, Map<string, any>>
  /** The last number given to a record; numbers never come back, so that nobody finds a removed record's belongings. */
  lastNumber: number
  /** Milliseconds between the real clock and this world's. */
  clockShift: number
}

// Kept outside the module, so that an edited area meets the records that it left.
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

/** Begins anew: the records are made again when they are next asked for. */
export function resetWorld() {
  worlds.delete(worldName())
}

export const now = () => new Date(Date.now() + world().clockShift)

export function setClock(time: Date) {
  world().clockShift = time.getTime() - Date.now()
}

export type Id = number | string

/** The next number, for a record that tells its own. */
export const newId = () => ++world().lastNumber

const readers = new Map<string, () => unknown[]>()

export const collectionNames = () => [...readers.keys()].sort()

/** All records of a collection, for tests and curious people. */
export const recordsOf = (name: string) => readers.get(name)?.()

/**
 * Records of one kind. The first ones are made when somebody asks for them; `first` may read other collections.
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
    /** Without an id the record gets the next number. */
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
