import { goodsApi } from '@/api/goods'
import { homeExtrasApi } from '@/api/home-extras'
import { platformOrder } from '@/api/query'
import { TimeoutError } from '@/api/request-transport'
import { supplierApi } from '@/api/supplier'
import { readStored } from '@/platform'
import { ossBaseUrl } from '@/settings'
import { loadBanners } from '@/utils/banners'
import { firstPath } from '@/utils/goods-text'
import { pageRows } from '@/utils/page-rows'
import { hasPrivacyConsent } from './consent'
import { firstProductType, goodsQuery } from './first-goods'
import { afterFirstContent } from './first-content'

const goodsOf = (productType: string) => pageRows(goodsApi.getTypeProductList(goodsQuery(productType)))

/** The requests for what the home page shows first. `prefetchHome` sends them. */
const requests = {
  banner: () => loadBanners('商城端商品区'),
  async mapGoods() {
    const maps = await goodsOf('地图')
    return maps.flatMap(({ id, picture_product_urls }) => {
      const picture = firstPath(picture_product_urls)
      return picture ? [{ id, image: ossBaseUrl + picture }] : []
    })
  },
  suppliers: () => pageRows(supplierApi.getSellerCompanyManagePage({
    page: 1,
    size: 20,
    param: [{ field: 'examine_status', value: '已通过' }, { field: 'del', value: 0 }, { field: 'show_flag', value: true }],
    sort: platformOrder,
  })),
  goods: () => goodsOf(firstProductType),
  skin: () => homeExtrasApi.getNewYearSkin(),
  weather: () => homeExtrasApi.getWeatherInfo({ city: '', extensions: '' }),
}

type Requests = typeof requests
export type HomePrefetch = { [K in keyof Requests]: Awaited<ReturnType<Requests[K]>> }

let answers: { [K in keyof HomePrefetch]?: Promise<HomePrefetch[K] | undefined> } | undefined

/**
 * If a request fails, it is sent again when its data is needed. After a timeout it isn't, so that the user doesn't wait a second
 * time.
 */
const ask = (request: () => Promise<unknown>) => request().catch((error) => {
  if (error instanceof TimeoutError)
    throw error
})

/**
 * Sends the requests before the home page opens: the goods first, the rest a moment later. Sends nothing before the user has
 * given consent, or if a link has requested a page.
 */
export function prefetchHome(): void {
  if (answers || !hasPrivacyConsent() || readStored('startupPendingTarget'))
    return
  const turn = afterFirstContent()
  answers = Object.fromEntries(Object.entries(requests).map(([key, request]) => [key, key === 'goods' ? ask(request) : turn.then(() => ask(request))]))
  // Callers that take a response handle its failure. This prevents an "unhandled rejection" for responses that nobody takes.
  Object.values(answers).forEach(answer => answer.catch(() => {}))
  void answers.goods!.then(found => goods = found, () => {})
}

let goods: HomePrefetch['goods'] | undefined

/**
 * Waits for the goods, but not longer than 100 ms. If they have loaded by then, the home page shows them as soon as it opens.
 */
export const waitForGoods = async (): Promise<void> => void await Promise.race([answers?.goods?.catch(() => {}), new Promise(resolve => setTimeout(resolve, 100))])

/** The goods, if they are here already. */
export const takeLoadedGoods = (): HomePrefetch['goods'] | undefined => goods && takePrefetched('goods') && goods

/**
 * Returns each response only once, and undefined if it was never requested. The promise resolves to undefined if the request
 * failed, and rejects if it timed out.
 */
export function takePrefetched<K extends keyof HomePrefetch>(key: K): Promise<HomePrefetch[K] | undefined> | undefined {
  const answer = answers?.[key]
  if (answer)
    delete answers![key]
  return answer
}

/** Uses the response to the request of `prefetchHome`. If there is none, the request is sent now, unless it has timed out. */
export const loadHome = async <K extends keyof HomePrefetch>(key: K): Promise<HomePrefetch[K]> =>
  await takePrefetched(key) ?? await requests[key]() as HomePrefetch[K]
