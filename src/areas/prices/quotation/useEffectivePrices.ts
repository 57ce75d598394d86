import type { ComputedRef } from 'vue'
import { computed, ref } from 'vue'
import type { PendingPrice, QuotePriceItem } from '@/api/records/quotations'
import { useTimers } from '@/platform'
import { parseDateValue } from '@/utils/time'

/**
 * For pages that got their products in a link and can't reload them: an announced price replaces the current one when it takes
 * effect.
 */
export function useEffectivePrices<Product extends Partial<QuotePriceItem>>(products: readonly Product[]): ComputedRef<Product[]> {
  const opened = Date.now()
  const now = ref(opened)
  useTimers().every(10_000, () => now.value = Date.now())

  const due = (announced: PendingPrice | null | undefined) => {
    const time = parseDateValue(announced?.execute_time)?.getTime() ?? 0
    return time > opened && time <= now.value ? announced : undefined
  }
  return computed(() => products.map((product) => {
    const [one, two] = [due(product.nextPrice?.one), due(product.nextPrice?.two)]
    return {
      ...product,
      ...one && { one_vote_price: one.goods_price, one_vote_gains: one.gains },
      ...two && { two_vote_price: two.goods_price, two_vote_gains: two.gains },
    }
  }))
}
