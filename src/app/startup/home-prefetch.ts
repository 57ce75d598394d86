import { goodsApi } from '@/api/goods'
import { homeExtrasApi } from '@/api/home-extras'
import { arranged } from '@/api/query'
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

/** What the home page shows first. The start-up page asks for it while the poster still stands. */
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
    sort: arranged,
  })),
  goods: () => goodsOf(firstProductType),
  skin: () => homeExtrasApi.getNewYearSkin(),
  weather: () => homeExtrasApi.getWeatherInfo({ city: '', extensions: '' }),
}

type Requests = typeof requests
export type HomePrefetch = { [K in keyof Requests]: Awaited<ReturnType<Requests[K]>> }

let answers: { [K in keyof HomePrefetch]?: Promise<HomePrefetch[K] | undefined> } | undefined

/** What failed at once is asked again by whoever needs it; whoever waited in vain doesn't wait a second time. */
const ask = (request: () => Promise<unknown>) => request().catch((error) => {
  if (error instanceof TimeoutError)
    throw error
})

/** The goods come first. Nothing is asked before the user's consent, nor when the launch leads elsewhere. */
export function prefetchHome(): void {
  if (answers || !hasPrivacyConsent() || readStored('startupPendingTarget'))
    return
  const turn = afterFirstContent()
  answers = Object.fromEntries(Object.entries(requests).map(([key, request]) => [key, key === 'goods' ? ask(request) : turn.then(() => ask(request))]))
  // Whoever takes an answer hears of its failure; nobody may.
  Object.values(answers).forEach(answer => answer.catch(() => {}))
  void answers.goods!.then(found => goods = found, () => {})
}

let goods: HomePrefetch['goods'] | undefined

/** Completes when the goods are here, or after a moment: a home page that begins with them is drawn once, not twice. */
export const whenGoodsCame = async (): Promise<void> => void await Promise.race([answers?.goods?.catch(() => {}), new Promise(resolve => setTimeout(resolve, 100))])

/** The goods, if they are here already. */
export const takeGoodsThatCame = (): HomePrefetch['goods'] | undefined => goods && takePrefetched('goods') && goods

/** Each answer is handed out once. Nothing when it was never asked for; a failed request completes with undefined, a late one fails. */
export function takePrefetched<K extends keyof HomePrefetch>(key: K): Promise<HomePrefetch[K] | undefined> | undefined {
  const answer = answers?.[key]
  if (answer)
    delete answers![key]
  return answer
}

/** What the start-up page has asked for already; whatever it hasn't, or what failed there, is asked for now. */
export const loadHome = async <K extends keyof HomePrefetch>(key: K): Promise<HomePrefetch[K]> =>
  await takePrefetched(key) ?? await requests[key]() as HomePrefetch[K]
