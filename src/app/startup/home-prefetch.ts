import { accountApi } from '@/api/account'
import { goodsApi } from '@/api/goods'
import { homeExtrasApi } from '@/api/home-extras'
import { supplierApi } from '@/api/supplier'
import { ossBaseUrl } from '@/settings'

const goodsOf = (productType: string) => goodsApi.getTypeProductList({
  page: 1,
  size: 10,
  param: [{ field: 'product_type', value: productType }],
  sort: [{ field: 'total_weight', order: 'DESC' }],
})

/** What the home page shows first. The start-up page asks for it while the poster still stands. */
const requests = {
  async banner() {
    const { results = [] } = await accountApi.getBanner({
      page: 1,
      size: 100,
      param: [{ field: 'type', value: '商城端商品区' }, { field: 'status', value: 1 }],
      sort: [{ field: 'sort', order: 'ASC' }],
    })
    return results.map(({ id, name, net_path, banner_img_url }) => ({ id, title: name, net_path, image: ossBaseUrl + banner_img_url }))
  },
  async mapGoods() {
    const { results = [] } = await goodsOf('地图')
    return results.flatMap(({ id, picture_product_urls }) => {
      const [picture] = (picture_product_urls ?? '').split(',')
      return picture ? [{ id, image: ossBaseUrl + picture }] : []
    })
  },
  suppliers: async () => (await supplierApi.getSellerCompanyManagePage({
    page: 1,
    size: 20,
    param: [{ field: 'examine_status', value: '已通过' }, { field: 'del', value: 0 }, { field: 'show_flag', value: true }],
    sort: [{ field: 'sort', order: 'ASC' }],
  })).results ?? [],
  goods: async () => (await goodsOf('原粉煤&籽煤')).results ?? [],
  skin: () => homeExtrasApi.getNewYearSkin(),
  weather: () => homeExtrasApi.getWeatherInfo({ city: '', extensions: '' }),
}

type Requests = typeof requests
export type HomePrefetch = { [K in keyof Requests]: Awaited<ReturnType<Requests[K]>> }

let answers: { [K in keyof HomePrefetch]?: Promise<HomePrefetch[K] | undefined> } | undefined

export function prefetchHome(): void {
  answers ??= Object.fromEntries(Object.entries(requests).map(([key, request]) => [key, request().catch(() => undefined)]))
}

/** Each answer is handed out once. Nothing when it was never asked for; a failed request completes with undefined. */
export function takePrefetched<K extends keyof HomePrefetch>(key: K): Promise<HomePrefetch[K] | undefined> | undefined {
  const answer = answers?.[key]
  if (answer)
    delete answers![key]
  return answer
}
