import { ref, shallowRef } from 'vue'
import { buyInfoAddressApi } from '@/api/buy-info-address'
import { goodsApi } from '@/api/goods'
import type { GoodsItem, GoodsSku } from '@/api/records/goods'
import type { BuyerCompany } from '@/api/records/user'
import type { Id } from '@/api/types'
import { readStored } from '@/platform'
import type { AddressWithRegion } from '@/utils/buying'
import { defaultSku, namedSkus, ownAddresses, skuGoods, skusOf, withRegion } from '@/utils/buying'
import { trackGoods } from './tracking'

/** What has to be known before somebody can order: the goods, and the addresses and stores of the user. */
export function useGoods(goodsId: Id) {
  const detailGoods = shallowRef<GoodsItem>()
  /** Why there is nothing to show. */
  const failure = ref('')
  const selectedSku = shallowRef<GoodsSku>()
  const addressList = shallowRef<AddressWithRegion[]>([])
  const selectedAddress = shallowRef<AddressWithRegion>()
  /** Whether the user has one isn't known yet. */
  const awaitsAddress = ref(true)
  const storeList = shallowRef<BuyerCompany[]>([])

  async function loadGoods() {
    const answer = await goodsApi.getSellerGoodsAndDetail({ goodsId }).catch(() => undefined)
    failure.value = answer?.ok && answer.data ? '' : answer?.msg || '商品没有加载出来'
    if (!answer?.ok || !answer.data)
      return
    const goods = detailGoods.value = answer.data
    selectedSku.value = skusOf(goods).find(({ id }) => id === selectedSku.value?.id) ?? defaultSku(goods)
    if (skuGoods(goods) && !namedSkus(goods).length)
      trackGoods('goods_detail_page_no_valid_sku_view', { id: goods.id }, 'custom')
  }

  /** A new address has been saved for this goods: that's where the lorry has to go. */
  let awaitsNewAddress = false

  async function loadAddresses() {
    if (!readStored('userInfo')?.id)
      return
    const { results } = await buyInfoAddressApi.getBuyInfoAddressPage(ownAddresses(1, 9999))
    if (!results)
      return
    const known = addressList.value.map(({ id }) => id)
    addressList.value = results.map(withRegion)
    const added = awaitsNewAddress && addressList.value.find(({ id }) => !known.includes(id))
    selectedAddress.value = added
      || addressList.value.find(({ id }) => id === selectedAddress.value?.id)
      || addressList.value.find(address => address.default_address)
      || addressList.value[0]
    awaitsNewAddress = false
  }

  async function loadStores() {
    const user = readStored('userInfo')
    if (!user?.id)
      return
    const answer = await goodsApi.getAllBuyerCompanyByUserId({ user_id: user.id })
    storeList.value = answer.ok ? answer.data ?? [] : []
  }

  let readingAddresses: Promise<unknown> = Promise.resolve()

  return {
    detailGoods,
    failure,
    selectedSku,
    addressList,
    selectedAddress,
    awaitsAddress,
    storeList,
    /** Completes when everything has come or failed; what failed stays as it was. */
    load() {
      readingAddresses = loadAddresses().finally(() => awaitsAddress.value = false)
      return Promise.allSettled([loadGoods(), readingAddresses, loadStores()])
    },
    /** For an order, which may be confirmed before the first address, or one just saved, has come. */
    async knowAddress() {
      if (awaitsNewAddress || !selectedAddress.value)
        await readingAddresses.catch(() => {})
    },
    /** The next load chooses the address that has come anew. */
    awaitNewAddress: () => void (awaitsNewAddress = true),
  }
}
