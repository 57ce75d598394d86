import { expect, it, vi } from 'vitest'
import { effectScope, nextTick, shallowRef } from 'vue'
import type { QuotePriceItem } from '@/api/records/quotations'
import { reloadWhenPriceTakesEffect } from './reloadWhenPriceTakesEffect'

const page = vi.hoisted(() => ({ isShown: true, outdated: new Set<{ run: () => void }>() }))
vi.mock('@/platform/page-context', () => ({ currentPage: () => page }))

it('loads again, once for all cards, when an announced price takes effect, until the new price has arrived', async () => {
  vi.useFakeTimers({ now: new Date('2027-01-06 07:59:00') })
  const quoted = (price: number) => [{ one_vote_price: price, nextPrice: { one: { goods_price: 520, gains: 10, execute_time: '2027-01-06 08:00:00' } } } as QuotePriceItem]
  const products = shallowRef(quoted(510))
  const asked: string[] = []
  page.outdated.add({ run: () => void asked.push(new Date().toTimeString().slice(0, 8)) })
  const cards = effectScope()
  cards.run(() => [1, 2].forEach(() => reloadWhenPriceTakesEffect(() => products.value)))

  await vi.advanceTimersByTimeAsync(62_000)
  products.value = quoted(510) // the back end is a little later than the phone
  await vi.advanceTimersByTimeAsync(4000)
  products.value = quoted(520)
  await nextTick()
  await vi.advanceTimersByTimeAsync(600_000)
  expect(asked).toEqual(['08:00:01', '08:00:05'])
  cards.stop()
  vi.useRealTimers()
})
