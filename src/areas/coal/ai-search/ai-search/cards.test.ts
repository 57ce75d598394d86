/*
 * Checks how loosely structured assistant messages become cards, list rows and page addresses.
 * `sent` builds the raw messages for `buildCards`, while `card` builds a finished card for
 * `readList` and `featureAddress`, so each step is tested by itself.
 */
import { expect, it, vi } from 'vitest'
import type { AgentCard } from '@/api/agent'
import { buildCards, featureAddress, readList } from './cards'

// Vitest hoists these mocks above the imports, so loading `./cards` doesn't start the real client
// or platform.
vi.mock('@/api/client', () => ({ client: {} }))
vi.mock('@/platform', () => ({}))

/**
 * The null and the plain text come first to prove that entries which aren't objects are skipped.
 */
const sent = (...components: unknown[]) => [null, 'text', { updateComponents: { components } }]
const card = (type: string, properties: object): AgentCard => ({ id: '', type, properties })

it('keeps known cards that have content', () => {
  // Only two of the five entries survive: a text, a misspelt type and a list whose only product is
  // empty are dropped. The generated id ends in 4 because places are counted before anything is
  // dropped.
  expect(buildCards(sent(
    'text',
    { component: 'CoalProductlist', products: [{ id: 1 }] },
    { component: 'CoalProductList', products: [{}] },
    { component: 'CoalEntityList', id: 'mines', entities: [{}, { title: '敖岱勒' }] },
    { component: 'NavigationGuideCard' },
  ))).toEqual([
    { id: 'mines', type: 'CoalEntityList', properties: { entities: [{}, { title: '敖岱勒' }] } },
    { id: 'NavigationGuideCard-4', type: 'NavigationGuideCard', properties: {} },
  ])
})

it('lists six rows at most, with words for what is missing', () => {
  // Of the 11 entries the text is dropped, which leaves 10 rows, cut to 6. The ids start at 0 to
  // show that 0 still gives an address.
  const { title, rows } = readList(card('CoalProductList', { products: ['text', {}, ...Array.from({ length: 9 }, (_, id) => ({ id, title: '块煤', priceText: '¥640/吨' }))] }))!
  expect([title, rows.length]).toEqual(['匹配煤源', 6])
  expect(rows[0]).toEqual({ picture: '', title: '煤炭商品', detail: '产地待确认', price: '询价', address: undefined })
  expect(rows[1]).toMatchObject({ title: '块煤', price: '¥640/吨', address: '/subPackages/mine-package/goods-details/goods-details?id=0' })
})

it.each([
  ['物流园煤厂', 'SearchCoal/details', '煤厂', 'true'],
  ['站台', 'SearchCoal/station-detail', '集运站', 'false'],
  ['港口', undefined, undefined, undefined],
])('opens the page about a %s', (type, page, coaltype, search) => {
  const { address } = readList(card('CoalEntityList', { entities: [{ id: 3, type }] }))!.rows[0]!
  // Without an address both parts stay undefined, which matches the missing page and gives an
  // empty query.
  const [path, query] = address?.split('?') ?? []
  expect(path?.replace('/subPackages/mine-package/', '')).toBe(page)
  expect(Object.fromEntries(new URLSearchParams(query))).toEqual(page ? { coaltype, id: '3', search } : {})
})

const action = (context: object) => [{ action: { event: { context } } }]

// A known feature wins over the path, and the context may sit in `action` or directly in the first
// entry that is an object.
it.each<[object, string | undefined]>([
  [{ feature: 'find_vehicle', actions: action({ path: 'join-us/join-us' }) }, 'find-car/index'],
  [{ feature: 'cooperation_consultation' }, 'join-us/join-us'],
  [{ actions: ['text', { event: { context: { pagePath: '/subPackages/mine-package/join-us/join-us' } } }] }, 'join-us/join-us'],
  [{ actions: action({ path: '/subPackages/package-four/find-car/index' }) }, 'find-car/index'],
  [{ actions: action({ path: 'https://elsewhere.example' }) }, undefined],
  [{}, undefined],
])('finds the page for the link card %j', (properties, page) => {
  expect(featureAddress(card('NavigationGuideCard', properties))?.split('/').slice(-2).join('/')).toBe(page)
})
