import { afterEach, expect, it, vi } from 'vitest'
import { collectionNames, inWorld, recordsOf } from '../records'
import { mines } from './coal/mines'
import { goods } from './coal/goods'
import { companies } from './people/companies'
import { users } from './people/users'
import { orders } from './orders/sale-orders'

const areas = import.meta.glob(['./*/*.ts', '!**/*.test.ts'])

afterEach(() => void vi.useRealTimers())

it('adds a record without changing others', async () => {
  await Promise.all(Object.values(areas).map(load => load()))
  vi.useFakeTimers({ now: new Date('2027-03-03T10:00:00'), toFake: ['Date'] })
  const everything = () => new Map(collectionNames().flatMap(name =>
    (recordsOf(name) as { id: number }[]).map(row => [`${name} ${row.id}`, JSON.stringify(row)])))
  const before = inWorld('as it was', everything)
  for (const [name, collection] of Object.entries({ mines, goods, users, companies, orders })) {
    const after = inWorld(`more ${name}`, () => {
      collection.add({ ...collection.all().at(-1)!, id: 99_999 } as any)
      return everything()
    })
    expect([...before].filter(([key, row]) => after.get(key) !== row).map(([key]) => key), `changed by one of the ${name}`).toEqual([])
  }
})

/**
 * Areas of a domain may need each other, so any of them can be the first that is read. One that uses another while it
 * loads then finds nothing there, and takes its endpoints down.
 */
it.each(Object.entries(areas))('%s can be loaded first', async (_, load) => {
  vi.resetModules()
  await expect(load()).resolves.toBeDefined()
})
