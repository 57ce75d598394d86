import { ref, watchEffect } from 'vue'
import type { PendingPrice, QuoteMineRow, QuotePriceItem } from '@/api/records/quotations'
import { invalidateData } from '@/platform/changes'
import type { PageInstance } from '@/platform/page-context'
import { currentPage } from '@/platform/page-context'
import { parseDateValue } from '@/utils/time'

/**
 * When to load again, in ms after an announced price takes effect. Once isn't enough: the phone's clock may be ahead of the back
 * end's, and the back end needs a moment itself.
 */
const pollDelays = [1000, 5000, 15_000, 60_000]
const longestTimer = 86_400_000
const lastPolls = new WeakMap<PageInstance, number>()

/** The times at which to load again for an announced price; only the first one if it is already the current price. */
function pollTimesFor(announced: PendingPrice | null | undefined, price: number | undefined): number[] {
  const time = parseDateValue(announced?.execute_time)?.getTime()
  return time ? pollDelays.slice(0, Number(announced!.goods_price) === Number(price) ? 1 : pollDelays.length).map(wait => time + wait) : []
}

/**
 * Loads the page's data again when an announced price takes effect while it is on the screen, and a few more times if the new
 * price hasn't arrived by then. All cards on the page share these requests.
 */
export function reloadWhenPriceTakesEffect(products: () => readonly QuotePriceItem[]): void {
  const page = currentPage()
  const looked = ref(0)
  watchEffect((onCleanup) => {
    const now = Math.max(Date.now(), looked.value)
    const next = Math.min(...products()
      .flatMap(({ nextPrice, one_vote_price, two_vote_price }) => [...pollTimesFor(nextPrice?.one, one_vote_price), ...pollTimesFor(nextPrice?.two, two_vote_price)])
      .filter(time => time > now))
    if (next - now > longestTimer)
      return
    const timer = setTimeout(() => {
      looked.value = next
      if (!page.isShown || lastPolls.get(page) === next)
        return
      lastPolls.set(page, next)
      invalidateData(page)
    }, next - now)
    onCleanup(() => clearTimeout(timer))
  })
}

export const productsOf = ({ productList, productAllList }: Partial<QuoteMineRow>): QuotePriceItem[] =>
  productAllList ?? Object.values(productList ?? {}).flatMap(products => products ?? [])
