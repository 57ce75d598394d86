import { dirname, join } from 'node:path/posix'
import { afterEach, expect, it, vi } from 'vitest'
import { collectionNames, inWorld, recordsOf } from '../records'
import { mines } from './coal/mines'
import { goods } from './coal/goods'
import { companies } from './accounts/companies'
import { closingObstacles, users } from './accounts/users'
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

it('keeps an account open as long as money or coal would be lost with it', async () => {
  await Promise.all(Object.values(areas).map(load => load()))
  const problems = (user: number, own: number[]) => inWorld('closing', () =>
    Object.fromEntries([...closingObstacles].map(([name, find]) => [name, find(users.get(user)!, own)]).filter(([, problem]) => problem)))
  expect(problems(1003, [2003, 2053])).toEqual({
    'credit': '您有已使用的授信额度，结清后才能注销',
    'funds accounts': '您有提现正在处理，到账后才能注销',
    'sale orders': '您还有未完成的订单，暂时不能注销',
    'coal to be paid': '您还有未结清的煤款，暂时不能注销',
    'delivery plans': '您还有未结束的发货计划，暂时不能注销',
    'shippers\' wallets': '货主钱包有提现正在处理，到账后才能注销',
    'trips': '您还有车辆在途，到货后才能注销',
  })
  expect(problems(1015, [2015])).toEqual({ 'funds accounts': expect.stringMatching(/^资金账户还有￥\d+0000\.00，请提现后再注销$/) })
  expect(problems(1005, [])).toEqual({ blacklist: '您的账户有未解决的纠纷，暂时不能注销' })
  expect(problems(1001, [])).toEqual({})
})

/** In a circle of imports, the file that runs first finds the others still empty: it fails to load, or a constant is undefined. */
it('has no circular imports', () => {
  const sources = import.meta.glob<string>(['../**/*.ts', '!**/*.test.ts'], { query: '?raw', import: 'default', eager: true })
  const importsOf = (file: string) => [...sources[file]!.matchAll(/^(?:import|export) (?!type )[^']*'(\.[^']+)'/gm)]
    .map(([, path]) => `${join(dirname(file), path!)}.ts`)
    .map(path => path.startsWith('.') ? path : `./${path}`)
    .filter(path => path in sources)
  const cleared = new Set<string>()
  const findCircle = (file: string, way: string[] = []): string[] => {
    if (way.includes(file))
      return [...way.slice(way.indexOf(file)), file]
    const circle = cleared.has(file) ? [] : importsOf(file).map(next => findCircle(next, [...way, file])).find(found => found.length) ?? []
    cleared.add(file)
    return circle
  }
  expect(Object.keys(sources).flatMap(file => findCircle(file)), 'move what both need into a file below them').toEqual([])
})
