import { computed, shallowRef, watch } from 'vue'
import { buyInfoAddressApi } from '@/api/buy-info-address'
import { goodsApi } from '@/api/goods'
import type { GoodsItem, GoodsSku } from '@/api/records/goods'
import type { BuyerCompany } from '@/api/records/user'
import type { Id } from '@/api/types'
import { createRecord } from '@/blocks/records/record'
import { userId } from '@/composables/useUser'
import type { AddressWithRegion } from '@/utils/buying'
import { defaultSku, namedSkus, ownAddresses, skuGoods, skusOf, withRegion } from '@/utils/buying'
import { pageRows } from '@/utils/page-rows'
import { unwrapOkList } from '@/utils/request-guards'
import { trackGoods } from './tracking'

/** What an order needs: the goods, and the user's addresses and stores. */
export function useGoods(goodsId: Id) {
  const record = createRecord(() => goodsApi.getSellerGoodsAndDetail({ goodsId }))
  /** The goods are the same for every user: they stay on screen until newer ones have loaded, even after a change of company. */
  const detailGoods = computed<GoodsItem | undefined>(before => record.value ?? before)
  const selectedSku = shallowRef<GoodsSku>()
  const selectedAddress = shallowRef<AddressWithRegion>()

  watch(detailGoods, (goods) => {
    if (!goods)
      return
    selectedSku.value = skusOf(goods).find(({ id }) => id === selectedSku.value?.id) ?? defaultSku(goods)
    if (skuGoods(goods) && !namedSkus(goods).length)
      trackGoods('goods_detail_page_no_valid_sku_view', { id: goods.id }, 'custom')
  }, { flush: 'sync' })

  /** The user has just saved a new address. The next load selects it. */
  let expectsNewAddress = false

  async function readAddresses(): Promise<AddressWithRegion[]> {
    if (!userId())
      return []
    const found = (await pageRows(buyInfoAddressApi.getBuyInfoAddressPage(ownAddresses(1, 9999)))).map(withRegion)
    const known = addresses.value?.map(({ id }) => id) ?? []
    const added = expectsNewAddress && found.find(({ id }) => !known.includes(id))
    selectedAddress.value = added
      || found.find(({ id }) => id === selectedAddress.value?.id)
      || found.find(address => address.default_address)
      || found[0]
    expectsNewAddress = false
    return found
  }
  const addresses = createRecord(readAddresses)

  async function readStores(): Promise<BuyerCompany[]> {
    const user_id = userId()
    return user_id ? unwrapOkList(await goodsApi.getAllBuyerCompanyByUserId({ user_id })) : []
  }

  let readingAddresses: Promise<unknown> = Promise.resolve()
  let readingStores: Promise<BuyerCompany[]> = Promise.resolve([])

  return {
    detailGoods,
    /** Why the goods couldn't be loaded, otherwise empty. `detailGoods` may still contain earlier data. */
    failure: computed(() => ['failed', 'gone'].includes(record.state) ? record.reason || '商品没有加载出来' : ''),
    selectedSku,
    addresses,
    selectedAddress,
    /** Completes when all requests have finished or failed. */
    load() {
      // If the addresses of a previous user were removed, the selected one has to go too.
      readingAddresses = addresses.refresh().finally(() => selectedAddress.value = addresses.value && selectedAddress.value)
      readingStores = readStores()
      return Promise.allSettled([record.refresh(), readingAddresses, readingStores])
    },
    /** The user's stores. Waits while they are loading, and loads them again if that has failed. */
    ensureStores: () => readingStores = readingStores.catch(readStores),
    /** Waits for the address: an order may be confirmed before the first address, or one just saved, is loaded. */
    async ensureAddress() {
      if (expectsNewAddress || !selectedAddress.value)
        await readingAddresses.catch(() => {})
    },
    /** Makes the next load select the address that was added. */
    expectNewAddress: () => void (expectsNewAddress = true),
  }
}
