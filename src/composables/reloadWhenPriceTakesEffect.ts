import { ref, watchEffect } from 'vue'
import type { PendingPrice, QuoteMineRow, QuotePriceItem } from '@/api/records/quotations'
import { invalidateData } from '@/platform/changes'
import type { PageInstance } from '@/platform/page-context'
import { currentPage } from '@/platform/page-context'
import { parseDateValue } from '@/utils/time'

/** The phone's clock may be ahead of the back end's, which needs a moment itself: in ms after an announced price comes into force. */
const pollDelays = [1000, 5000, 15_000, 60_000]
const longestTimer = 86_400_000
const lastPolls = new WeakMap<PageInstance, number>()

/** Once it is the price, one look was enough. */
function pollTimesFor(announced: PendingPrice | null | undefined, price: number | undefined): number[] {
  const time = parseDateValue(announced?.execute_time)?.getTime()
  return time ? pollDelays.slice(0, Number(announced!.goods_price) === Number(price) ? 1 : pollDelays.length).map(wait => time + wait) : []
}

/** An announced price comes into force while it stands on the screen: the page reads again, once for all that it shows, until it has the new one. */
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
