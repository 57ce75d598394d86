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
    /** The user has saved a new address in the form that the detail page of the goods opened. */
    placeOrder: void
  }
}

export interface OrderChoice {
  /** The number of trucks, or of sheets for maps. */
  carNum: number
  /** True if the platform finds the trucks, false if the buyer sends their own. */
  tradeType: boolean
  /** True for 过筛 (screened), false for 不过筛. */
  filterType: boolean
  /** The phone number bound to WeChat. */
  wxPhone: string
}

/** Several detail pages may be open. Only the one that opened the form for a new address reacts when that address is saved. */
let pageAwaitingAddress: object | undefined

/** The steps from the buy button to the order page. */
export function useBuying(
  { detailGoods, selectedSku, selectedAddress, ensureStores, expectNewAddress, ensureAddress }: ReturnType<typeof useGoods>,
  { activityId = '', groupActivity, serverNow }: ReturnType<typeof useGroupBuying>,
) {
  const orderModePopup = ref(false)
  const orderPopup = ref(false)
  const addressPopup = ref(false)
  const storeProblem = shallowRef<StoreProblem>()
  const choice = reactive<OrderChoice>({ carNum: 0, tradeType: false, filterType: false, wxPhone: '' })

  const ordering = useBusy({ readOnly: true })

  // ---- Checking whether the user may buy

  function buy() {
    const goods = detailGoods.value!
    if (isMemberMerchant(goods) && goods.product_type !== '地图')
      orderModePopup.value = true
    else
      void order()
  }

  /**
   * `isTapped` is false when the order starts after a new address was saved. The address form may then still be open on top,
   * which must not cancel the order.
   */
  const order = (isTapped = true) => ordering.run(async () => {
    const goods = detailGoods.value!
    orderModePopup.value = false
    if (!userId())
      return void startQuickLogin()
    const request = withLoadingBar(goodsApi.selectBuyerUserExt())
    const answer = await (isTapped ? abortIfSuperseded(request) : request)
    if (answer.ok && answer.data?.restrictd)
      return toast('您是黑名单用户，无法下单，请联系平台客服', { ms: 1500, mask: 1500 })
    trackGoods('goods_detail_page_place_order', { id: goods.id })
    const company = readStored('userInfo')?.buyerCompany
    if (findStoreProblem(goods, company, [])) {
      // The message also says whether another store of the user could buy the goods.
      const stores = await abortIfPageLeft(withLoadingBar(ensureStores()))
      return void (storeProblem.value = findStoreProblem(goods, company, stores))
    }
    const isTaxed = goods.settlement_mode === '两票'
    if (goods.product_type !== '地图')
      choice.tradeType = !isTaxed
    if (isTaxed)
      choice.filterType = true // the only option that is offered
    choice.wxPhone = ''
    choice.carNum = 1
    orderPopup.value = true
  })

  // ---- Specification and quantity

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
    await abortIfSuperseded(withLoadingBar(ensureAddress()))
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

  // ---- Delivery address

  /** The user has passed the checks. After a new address is saved, the order popup may open again without new checks. */
  let isOrdering = false

  function chooseAddressForOrder() {
    isOrdering = true
    addressPopup.value = true
  }

  const chooseAddress = () => ordering.run(async () => {
    isOrdering = false
    if (!userId())
      return toast('请先登录')
    if (detailGoods.value?.product_type === '地图' || companyId() || (await abortIfSuperseded(withLoadingBar(ensureStores()))).length)
      addressPopup.value = true
    else
      storeProblem.value = { text: '没有煤厂不可以选择配送地址。创建"煤厂"后可继续操作。', canSwitch: false }
  })

  function takeAddress(address: AddressWithRegion) {
    selectedAddress.value = address
    addressPopup.value = false
  }

  const thisPage = {}

  function addAddress() {
    if (!userId())
      return
    pageAwaitingAddress = thisPage
    void openPage('/subPackages/mine-package/shipping-address/add-shipping-address?eventName=placeOrder')
  }

  whenEvent('placeOrder', () => {
    if (pageAwaitingAddress !== thisPage)
      return
    pageAwaitingAddress = undefined
    expectNewAddress()
    addressPopup.value = false
    // While the mine has stopped, nothing can be ordered.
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
