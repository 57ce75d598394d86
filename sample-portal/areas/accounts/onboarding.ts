/*
 * Takes a merchant's order for a service package from submission to an open shop. An order starts
 * as '待审核' and '待支付'; the actions at the end approve it, send it back, confirm its payment or
 * cancel it. An order that was sent back returns through the same submission route with its id.
 * Confirming the payment calls `open`, which starts the service period and, for owners without a
 * shop, has `addShop` create one in `suppliers`. Review and payment are separate fields, and the
 * conditions of the actions keep them in step.
 */
import type { SellerBulkContractInfo } from '@/api/records/membership'
import type { BusinessSettledOrder, FavourableProduct, NewBusinessSettledOrder } from '@/api/records/onboarding'
import { day, moment } from '../../clock'
import { control } from '../../control'
import { answer, get, pageOf, post, refuse } from '../../portal'
import { collection } from '../../records'
import { suppliers } from '../coal/suppliers'
import { users } from './users'
import type { User } from './users'

interface ServicePackage extends FavourableProduct {
  id: number
  year_number: number
  /** A year's price before the discount. */
  payment_amount_all: number
  discount_price: number
}

/**
 * What a customer pays is the yearly price times the years, less the discount: 2980 × 2 − 960 =
 * 5000 and 2980 × 3 − 1940 = 7000. The amounts are written out, not calculated, so a change to one
 * of them means changing `payment_amount` and the text of the offer as well.
 */
const packages = collection<ServicePackage>('service packages', () => [
  { id: 1, favourable_product_name: '一年基础服务', promotional_activities: '适合初次入驻的煤厂', payment_amount_all: 2980, discount_price: 0, payment_amount: 2980, year_number: 1, service_content: '店铺装修、商品发布、行情报价' },
  { id: 2, favourable_product_name: '两年标准服务', promotional_activities: '立减960元', payment_amount_all: 2980, discount_price: 960, payment_amount: 5000, year_number: 2, service_content: '基础服务，另有专属运营、每月两次直播推广' },
  { id: 3, favourable_product_name: '三年尊享服务', promotional_activities: '立减1940元', payment_amount_all: 2980, discount_price: 1940, payment_amount: 7000, year_number: 3, service_content: '标准服务，另有首页推荐、企业宣传片拍摄' },
])

interface Order extends Omit<BusinessSettledOrder, 'contacts_phone'> {
  id: number
  owner_id: number
  contacts_phone: string
  create_time: string
}

/** The QR code for the merchants' app. */
const sellerApp = '/sample/qr?text=KALVORA-SELLER-APP'

/**
 * The paid period runs from day −200 to day 895, which is 1095 days or the three years of package
 * 3.
 */
const orders = collection<Order>('onboarding orders', () => [{
  id: 1,
  type: 3,
  name: suppliers.get(users.get(1004)!.supplier_id)!.seller_name,
  owner_id: 1004,
  contacts: '马德海',
  contacts_phone: '13800000004',
  main_business: '主营企业业务',
  self_support: '企业',
  examine_status: '已通过',
  pay_status: '已支付',
  seller_qr_code: sellerApp,
  ...chosenPackage(3),
  order_time: `${day(-200)}～${day(895)}`,
  create_time: moment(-60 * 24 * 205),
}])

/**
 * An unknown package gives an empty object, which adds nothing when spread. The amounts are copied
 * into the order beside the package itself.
 */
function chosenPackage(id: unknown) {
  const favourableProduct = packages.get(id)
  if (!favourableProduct)
    return {}
  const { payment_amount, payment_amount_all, discount_price } = favourableProduct
  return { product_configuration_service_id: favourableProduct.id, favourableProduct, payment_amount, payment_amount_all, discount_price }
}

const ordersOf = (user: User) => orders.where(one => one.owner_id === user.id)
/**
 * Payment alone decides this, so an order that was sent back for correction still counts as in
 * progress until it is paid or cancelled.
 */
const inProgress = (user: User) => ordersOf(user).filter(one => one.pay_status === '待支付')

get('/buyer_business_settled/select_pay_status_by_phone', ({ user }) => answer(inProgress(user)))

/** The user's orders for personal stores. */
get('/buyer_business_settled/select_type_by_phone', ({ user }) =>
  answer(ordersOf(user).filter(one => one.type === 1 && one.pay_status !== '已取消')))

/** Whether a store's name is free; an order that is being changed may keep its own. */
get('/buyer_business_settled/select_name_by_phone_distinct', ({ query: { name, id } }) => {
  // Cancelled orders release their name. The id is compared as text because it comes from the
  // query. Names of existing shops are checked second, and there the order's id makes no
  // difference.
  const isTaken = orders.find(one => one.name === name && one.pay_status !== '已取消' && String(one.id) !== id)
    ?? suppliers.find(one => one.seller_name === name)
  return isTaken ? refuse('该店铺名称已被使用，请更换') : answer()
})

post('/buyer_favourable_product/select_buyer_favourable_product_page', ({ body }) => pageOf(packages.all(), body))

post('/buyer_business_settled/select_buyer_business_settled_order_page', ({ user, body }) => pageOf(ordersOf(user), body))

/** A new order or, with an `id`, the corrected version of one that was sent back. */
post('/buyer_business_settled/insert_buyer_business_settled', ({ user, body, request }) => {
  // The id is taken out so that it doesn't travel with the form into the stored order; it serves
  // just to find the order being corrected.
  const { id, ...form } = body as NewBusinessSettledOrder
  const returned = orders.get(id)
  if (!form.name || !packages.get(form.product_configuration_service_id))
    return refuse('请选择服务')
  // A correction needs the user's own order in the state '待商家修改'. Without a matching order the
  // form counts as new, and then the user may have no other order awaiting payment.
  if (returned ? returned.owner_id !== user.id || returned.examine_status !== '待商家修改' : inProgress(user).length)
    return refuse('您已有进行中商家订单')
  // The form comes first so that the values below it win: the client can't choose its own price,
  // owner or status. A correction also goes back to '待审核' and loses the reason for which it was
  // returned.
  const order = {
    ...form,
    ...chosenPackage(form.product_configuration_service_id),
    type: form.type ?? 3,
    name: form.name,
    owner_id: user.id,
    contacts: user.name,
    contacts_phone: user.phone,
    examine_status: '待审核',
    pay_status: '待支付',
    audit_reason: '',
    order_time: '',
    payment_bank_deposit_name: '中国样例银行鄂尔多斯分行',
    payment_bank_card_no: '6200 0000 0000 0000 000',
    qr_code_payment_information: new URL('/sample/qr?text=KALVORA-PAYMENT', request.url).href,
    seller_qr_code: new URL(sellerApp, request.url).href,
  } satisfies Partial<Order>
  // `create_time` is set for new orders alone, so a corrected one keeps its original time.
  return answer(returned ? orders.change(returned.id, order) : orders.add({ ...order, create_time: moment() }), '提交成功')
})

/** After payment, users without a shop get one. */
function open(order: Order) {
  // A missing or unreadable number of years counts as one. Three years give a period from today to
  // day 1095, without regard to leap days.
  const years = Number(order.favourableProduct?.year_number) || 1
  orders.change(order.id, { pay_status: '已支付', order_time: `${day()}～${day(365 * years)}` })
  const owner = users.get(order.owner_id)!
  // Somebody who pays for a further order keeps the shop they have instead of getting a second
  // one.
  if (!owner.supplier_id)
    owner.supplier_id = addShop(order).id
}

/** A new shop has no goods yet, so the mall's list doesn't show it (`show_flag`). */
function addShop({ name, enterprise_name, contacts = '', contacts_phone, longitude = 110.03, latitude = 39.82 }: Order) {
  // The default coordinates apply when the order has none, and a blank enterprise name is replaced
  // by the shop's name.
  const shop = suppliers.add({
    supplier_id: 0,
    yard_id: 0,
    supplier_name: enterprise_name || name,
    seller_name: name,
    seller_icon: `logo/${name}.png`,
    seller_label: '',
    quality_assurance: '',
    business_model: '',
    promotion_video: '',
    promotional_images: '',
    company_introduction_images: '',
    contact: contacts,
    contact_phone: contacts_phone,
    contacts_phone,
    buyerBusiness: { longitude, latitude },
    examine_status: '已通过',
    del: 0,
    show_flag: false,
    sort: 999,
    create_time: moment(),
  })
  // The id is known only after the shop has been added, so `supplier_id` starts at 0 and is filled
  // in here.
  shop.supplier_id = shop.id
  return shop
}

control('商家入驻', {
  rows: () => orders.all(),
  title: order => `${order.name}（${order.contacts}）`,
  state: order => `${order.examine_status}，${order.pay_status}`,
  actions: {
    审核通过: { when: order => order.examine_status === '待审核', run: order => orders.change(order.id, { examine_status: '已通过' }) },
    退回修改: {
      // Approving and sending back are both open to orders under review, and either one ends that
      // state, so an order can't be judged twice without being submitted again.
      when: order => order.examine_status === '待审核',
      question: '退回原因',
      // Leaving the question unanswered still gives the merchant a reason, from the default text.
      run: (order, reason) => orders.change(order.id, { examine_status: '待商家修改', audit_reason: reason || '营业执照照片不清晰，请重新上传' }),
    },
    确认收款: { when: order => order.examine_status === '已通过' && order.pay_status === '待支付', run: open },
    取消: { when: order => order.pay_status === '待支付', run: order => orders.change(order.id, { pay_status: '已取消' }) },
  },
})

/** The user's own shop in the mall; users without one aren't sellers. */
get('/bulk_contract/get_seller_info', ({ user }) => {
  // The lookup goes by the user's `supplier_id`, so the answer changes as soon as `open` has given
  // them a shop.
  const shop = suppliers.get(user.supplier_id)
  return shop ? answer({ id: shop.id, enterprise_name: shop.supplier_name } satisfies SellerBulkContractInfo) : refuse('您还不是商家')
})
