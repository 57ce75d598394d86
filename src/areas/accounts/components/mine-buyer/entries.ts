import type { SaleOrderCounts } from '@/api/records/orders'
import type { Entry } from '../my-page/entries'
import { linkTo, linkToIfLoggedIn } from '../my-page/entries'
import { addQuery } from '@/utils/url'
import { scanGiftCard } from '@/utils/gift-card'
import { numberOrZero } from '@/utils/numbers'
import IconTrade from '~icons/ph/handshake-duotone'
import IconMaps from '~icons/ph/map-trifold-duotone'
import IconLogistics from '~icons/ph/path-duotone'
import IconStock from '~icons/ph/package-duotone'
import IconPay from '~icons/ph/wallet-duotone'
import IconSend from '~icons/ph/truck-duotone'
import IconReceive from '~icons/ph/warehouse-duotone'
import IconEvaluate from '~icons/ph/chat-centered-dots-duotone'
import IconFollows from '~icons/ph/heart-duotone'
import IconCollections from '~icons/ph/star-duotone'
import IconAddresses from '~icons/ph/map-pin-line-duotone'
import IconInvoices from '~icons/ph/receipt-duotone'
import IconScan from '~icons/ph/scan-duotone'
import IconCompany from '~icons/ph/buildings-duotone'
import IconCode from '~icons/ph/qr-code-duotone'
import IconGuides from '~icons/ph/book-open-text-duotone'
import IconFeedback from '~icons/ph/note-pencil-duotone'
import IconContact from '~icons/ph/headset-duotone'

const orderPage = '/subPackages/mine-package/order/order'
const coalOrders = (tabCurrent: number) => linkToIfLoggedIn(addQuery(orderPage, { commerce_type: '块煤', tabCurrent }))

export const openFinishedOrders = coalOrders(5)

/**
 * The states that a coal order goes through until it is completed. `count` is the field of the back end's response that holds the
 * number for the badge.
 */
export const orderStates: readonly (Entry & { count: keyof SaleOrderCounts })[] = [
  { text: '备货中', count: 'onStock', icon: IconStock, open: coalOrders(0) },
  { text: '待付款', count: 'toPaid', icon: IconPay, open: coalOrders(1) },
  { text: '待发货', count: 'waitSend', icon: IconSend, open: coalOrders(2) },
  { text: '待收货', count: 'waitCollect', icon: IconReceive, open: coalOrders(3) },
  { text: '待评价', count: 'waitEvaluate', icon: IconEvaluate, open: coalOrders(4) },
]

export const otherOrders: readonly Entry[] = [
  { text: '地图订单', icon: IconMaps, open: linkToIfLoggedIn(addQuery(orderPage, { commerce_type: '地图' })) },
  { text: '煤炭贸易订单', icon: IconTrade, open: linkToIfLoggedIn('/subPackages/package-four/coal-trade-order/index') },
  { text: '物流订单', icon: IconLogistics, open: linkToIfLoggedIn('/subPackages/package-four/logistics-order/index') },
]

/** The number next to 地图订单. Unpaid orders aren't counted: the page of map orders has no tab for them. */
export const countMaps = ({ waitSend, waitCollect, waitEvaluate }: SaleOrderCounts = {}): number =>
  numberOrZero(waitSend) + numberOrZero(waitCollect) + numberOrZero(waitEvaluate)

export const tools: readonly Entry[] = [
  { text: '我的关注', icon: IconFollows, open: linkToIfLoggedIn('/pages/mine/attention') },
  { text: '我的收藏', icon: IconCollections, open: linkToIfLoggedIn('/pages/mine/collection') },
  { text: '收货地址', icon: IconAddresses, open: linkToIfLoggedIn('/subPackages/mine-package/shipping-address/shipping-address') },
  { text: '发票抬头', icon: IconInvoices, open: linkToIfLoggedIn('/subPackages/freight-network/invoice-header/invoice-header') },
  { text: '企业信息', icon: IconCompany, open: linkToIfLoggedIn('/pages/mine/store-info') },
  { text: '扫一扫', icon: IconScan, open: scanGiftCard },
  { text: '推广码', icon: IconCode, open: linkToIfLoggedIn('/subPackages/mine-package/extension-code/extension-code') },
  { text: '煤老板必读', icon: IconGuides, open: linkTo('/subPackages/mine-package/coal-boss/coal-boss') },
  { text: '意见反馈', icon: IconFeedback, open: linkToIfLoggedIn('/subPackages/mine-package/feedback/feedback') },
  { text: '联系我们', icon: IconContact, open: linkTo('/subPackages/mine-package/join-us/join-us') },
]
