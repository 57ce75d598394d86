import { watchEffect } from 'vue'
import type { QuoteMineRow, QuotePriceItem } from '@/api/records/quotations'
import { notify } from '@/platform/lifetime'
import type { OpenPage } from '@/platform/page-context'
import { currentPage } from '@/platform/page-context'
import { parseDateTimeMask } from '@/utils/time'

const longestTimer = 86_400_000
const lastTimes = new WeakMap<OpenPage, number>()

const executeTimes = ({ nextPrice }: QuotePriceItem) =>
  [nextPrice?.one?.execute_time, nextPrice?.two?.execute_time].flatMap(time => time ? parseDateTimeMask(time) : [])

/** An announced price comes into force while a card stands on the screen: its page reads again, once for all its cards. */
export function rereadWhenInForce(products: () => readonly QuotePriceItem[]): void {
  const page = currentPage()
  watchEffect((whenOver) => {
    const time = Math.min(...products().flatMap(executeTimes).filter(time => time > Date.now()))
    if (time - Date.now() > longestTimer)
      return
    const timer = setTimeout(() => {
      if (!page.isShown || lastTimes.get(page) === time)
        return
      lastTimes.set(page, time)
      notify(page.outdated)
    }, time - Date.now())
    whenOver(() => clearTimeout(timer))
  })
}

export const productsOf = ({ productList, productAllList }: QuoteMineRow): readonly QuotePriceItem[] =>
  productAllList ?? Object.values(productList ?? {}).flat()
