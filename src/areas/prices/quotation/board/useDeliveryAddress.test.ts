import { expect, it, vi } from 'vitest'
import { effectScope } from 'vue'
import type { BrowsedAddress } from '@/api/records/addresses'
import { useDeliveryAddress } from './useDeliveryAddress'

const world = vi.hoisted(() => ({ own: [] as object[], here: undefined as object | undefined, outdated: (_cause: { accountChanged: boolean }) => {} }))
vi.mock('@/platform', () => ({
  whenEvent: () => {},
  whenNetworkChanges: () => {},
  whenOutdated: (run: typeof world.outdated) => world.outdated = run,
  whenShown: () => {},
}))
vi.mock('@/composables/useUser', () => ({ companyId: () => undefined }))
vi.mock('@/api/quotation', () => ({ quotationApi: { getdefaultAddress: async () => ({ data: world.own }), getHistoricalAddress: async () => ({}) } }))
vi.mock('@/api/request-transport', () => ({ RequestError: Error }))
vi.mock('@/utils/navigation', () => ({}))
vi.mock('@/utils/places', () => ({ currentPlace: async () => world.here }))

const yard: BrowsedAddress = { address: '工业区1号', province: '河北省', city: '唐山市', district: '丰南区' }

it.each([
  ['and is asked for an address', undefined, true],
  ['and isn\'t asked for one if the phone\'s rough position is known', { addressComponent: { city: '天津市' } }, false],
])('a company without an address gets no freight to the address of the previous company, %s', async (_, here, isMissing) => {
  world.own = [yard]
  world.here = here
  const changed = vi.fn()
  const delivery = effectScope().run(() => useDeliveryAddress(changed))!
  await vi.waitUntil(() => delivery.endAdress.value === '河北省唐山市丰南区')
  world.own = []
  world.outdated({ accountChanged: true })
  await vi.waitUntil(() => !delivery.endAdress.value)
  expect([delivery.isMissing.value, delivery.isKnown.value, delivery.place.address, changed.mock.calls.length]).toEqual([isMissing, !isMissing, '请选择地址', 2])
})
