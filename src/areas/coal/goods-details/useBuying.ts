import { computed, reactive, ref, shallowRef } from 'vue'
import { startQuickLogin } from '@/app/quick-login'
import { goodsApi } from '@/api/goods'
import type { GoodsSku } from '@/api/records/goods'
import { useBusy } from '@/composables/useBusy'
import { companyId, userId } from '@/composables/useUser'
import { abortIfPageLeft, abortIfSuperseded, openPage, readStored, toast, whenEvent, withLoadingBar } from '@/platform'
import type { AddressWithRegion, StoreProblem } from '@/utils/buying'
import { findStoreProblem, findWechatPhoneProblem, hasScreeningChoice, isMemberMerchant, namedSkus, orderGoodsPrice, orderPageUrl, orderSku, orderTypeFor, skuDisplayName, skuGoods, skuUnavailable } from '@/utils/buying'
import { productionStops } from './facts'
import { trackGoods } from './tracking'
import type { useGoods } from './useGoods'
import type { useGroupBuying } from './useGroupBuying'

declare module '@/platform/events' {
  interface AppEvents {
    /** The form that the goods' page opened has saved a new address. */
    placeOrder: void
  }
}

export interface OrderChoice {
  /** Lorries, or sheets of a map. */
  carNum: number
  /** The platform finds the lorry; otherwise the buyer sends one. */
  tradeType: boolean
  /** 过筛 or 不过筛 */
  filterType: boolean
  /** The phone number bound to WeChat. */
  wxPhone: string
}

/** Several of these pages may be open: only the one that asked for a new address goes on with it. */
let asker: object | undefined

/** The road from the buy button to the order page. */
export function useBuying(
  { detailGoods, selectedSku, selectedAddress, knowStores, awaitNewAddress, knowAddress }: ReturnType<typeof useGoods>,
  { activityId = '', groupActivity, serverNow }: ReturnType<typeof useGroupBuying>,
) {
  const orderModePopup = ref(false)
  const orderPopup = ref(false)
  const addressPopup = ref(false)
  const storeProblem = shallowRef<StoreProblem>()
  const choice = reactive<OrderChoice>({ carNum: 0, tradeType: false, filterType: false, wxPhone: '' })

  const ordering = useBusy({ reads: true })

  // ---- May this user buy this goods?

  function buy() {
    const goods = detailGoods.value!
    if (isMemberMerchant(goods) && goods.product_type !== '地图')
      orderModePopup.value = true
    else
      void order()
  }

  /** Untapped it follows the form for a new address, which may still be on top. */
  const order = (isTapped = true) => ordering.run(async () => {
    const goods = detailGoods.value!
    orderModePopup.value = false
    if (!userId())
      return void startQuickLogin()
    const asked = withLoadingBar(goodsApi.selectBuyerUserExt())
    const standing = await (isTapped ? abortIfSuperseded(asked) : asked)
    if (standing.ok && standing.data?.restrictd)
      return toast('您是黑名单用户，无法下单，请联系平台客服', { ms: 1500, mask: 1500 })
    trackGoods('goods_detail_page_place_order', { id: goods.id })
    const company = readStored('userInfo')?.buyerCompany
    if (findStoreProblem(goods, company, [])) {
      // Whether another store could buy it is told as well.
      const stores = await abortIfPageLeft(withLoadingBar(knowStores()))
      return void (storeProblem.value = findStoreProblem(goods, company, stores))
    }
    const isTaxed = goods.settlement_mode === '两票'
    if (goods.product_type !== '地图')
      choice.tradeType = !isTaxed
    if (isTaxed)
      choice.filterType = true // nothing else is offered
    choice.wxPhone = ''
    choice.carNum = 1
    orderPopup.value = true
  })

  // ---- What exactly, and how much of it?

  const orderPrice = computed(() => {
    const goods = detailGoods.value ?? {}
    const sku = skuGoods(goods)
      ? selectedSku.value
      : orderSku(goods, { skuCheckedId: selectedSku.value?.id, filterType: hasScreeningChoice(goods) ? choice.filterType : undefined })
    return orderGoodsPrice(goods, sku, groupActivity.value, serverNow.value)
  })

  const describe = (sku: GoodsSku) => ({ id: detailGoods.value?.id, sku_id: sku.id, sku_name: skuDisplayName(sku) })

  function refuse(sku: GoodsSku) {
    trackGoods('goods_detail_page_sku_unavailable_intercept', describe(sku))
    toast('该规格暂不可售')
  }

  function chooseSku(sku: GoodsSku) {
    if (skuUnavailable(sku))
      return refuse(sku)
    selectedSku.value = sku
    trackGoods('goods_detail_page_sku_select', describe(sku))
  }

  async function confirm() {
    const goods = detailGoods.value!
    const sku = selectedSku.value
    const phoneProblem = goods.physical_virtual === false && findWechatPhoneProblem(choice.wxPhone)
    if (phoneProblem)
      return toast(phoneProblem)
    if (skuGoods(goods) && namedSkus(goods).length) {
      if (!sku?.id)
        return toast({ message: '请选择规格', field: '商品规格' })
      if (skuUnavailable(sku))
        return refuse(sku)
    }
    await abortIfSuperseded(withLoadingBar(knowAddress()))
    orderPopup.value = false
    if (goods.physical_virtual && !selectedAddress.value?.id) {
      toast('请选择收货地址')
      return chooseAddressForOrder()
    }
    await openPage(orderPageUrl({
      ...choice,
      goods: { ...goods, order_type: orderTypeFor(goods, readStored('userInfo')?.buyerCompany) },
      address: selectedAddress.value,
      activityId,
      purchaseQuantity: 0,
      skuCheckedId: sku?.id,
    }))
  }

  // ---- Where to?

  /** The user and the store may buy: after a new address the order goes on where it was. */
  let isOrdering = false

  function chooseAddressForOrder() {
    isOrdering = true
    addressPopup.value = true
  }

  const chooseAddress = () => ordering.run(async () => {
    isOrdering = false
    if (!userId())
      return toast('请先登录')
    if (detailGoods.value?.product_type === '地图' || companyId() || (await abortIfSuperseded(withLoadingBar(knowStores()))).length)
      addressPopup.value = true
    else
      storeProblem.value = { text: '没有煤厂不可以选择配送地址。创建"煤厂"后可继续操作。', canSwitch: false }
  })

  function takeAddress(address: AddressWithRegion) {
    selectedAddress.value = address
    addressPopup.value = false
  }

  const self = {}

  function addAddress() {
    if (!userId())
      return
    asker = self
    void openPage('/subPackages/mine-package/shipping-address/add-shipping-address?eventName=placeOrder')
  }

  whenEvent('placeOrder', () => {
    if (asker !== self)
      return
    asker = undefined
    awaitNewAddress()
    addressPopup.value = false
    // Where nothing can be ordered now, the address alone was wanted.
    if (productionStops[detailGoods.value?.produce_status ?? ''])
      return
    if (isOrdering)
      orderPopup.value = true
    else
      void order(false)
  })

  return {
    orderModePopup,
    orderPopup,
    addressPopup,
    storeProblem,
    choice,
    orderPrice,
    buy,
    order,
    chooseSku,
    confirm,
    chooseAddress,
    chooseAddressForOrder,
    takeAddress,
    addAddress,
  }
}
