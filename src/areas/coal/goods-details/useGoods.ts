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

/** What has to be known before somebody can order: the goods, and the addresses and stores of the user. */
export function useGoods(goodsId: Id) {
  const record = createRecord(() => goodsApi.getSellerGoodsAndDetail({ goodsId }))
  /** Everybody is told the same of it: it stays until there is a newer answer, also for another company. */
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

  /** A new address has been saved for this goods: that's where the lorry has to go. */
  let awaitsNewAddress = false

  async function readAddresses(): Promise<AddressWithRegion[]> {
    if (!userId())
      return []
    const found = (await pageRows(buyInfoAddressApi.getBuyInfoAddressPage(ownAddresses(1, 9999)))).map(withRegion)
    const known = addresses.value?.map(({ id }) => id) ?? []
    const added = awaitsNewAddress && found.find(({ id }) => !known.includes(id))
    selectedAddress.value = added
      || found.find(({ id }) => id === selectedAddress.value?.id)
      || found.find(address => address.default_address)
      || found[0]
    awaitsNewAddress = false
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
    /** Why there is nothing to show. */
    failure: computed(() => ['failed', 'gone'].includes(record.state) ? record.reason || '商品没有加载出来' : ''),
    selectedSku,
    addresses,
    selectedAddress,
    /** Completes when everything has come or failed; what failed stays as it was. */
    load() {
      // Those of somebody who was signed in before are gone then.
      readingAddresses = addresses.refresh().finally(() => selectedAddress.value = addresses.value && selectedAddress.value)
      readingStores = readStores()
      return Promise.allSettled([record.refresh(), readingAddresses, readingStores])
    },
    /** The stores of the user, who may ask for them before they have come. What failed is asked again. */
    knowStores: () => readingStores = readingStores.catch(readStores),
    /** For an order, which may be confirmed before the first address, or one just saved, has come. */
    async knowAddress() {
      if (awaitsNewAddress || !selectedAddress.value)
        await readingAddresses.catch(() => {})
    },
    /** The next load chooses the address that has come anew. */
    awaitNewAddress: () => void (awaitsNewAddress = true),
  }
}
