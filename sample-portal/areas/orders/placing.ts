import type { GoodsSku } from '@/api/records/goods'
import { findCompanyProblem } from '../accounts/companies'
import { findOwn } from '../accounts/delivery-addresses'
import { billsOf, stateOf } from './detail-bills'
import { goods } from '../coal/goods'
import type { Goods } from '../coal/goods'
import { discountsOf, sellInActivity } from '../coal/goods-detail'
import { usableCoupon } from '../membership/rights'
import { orders } from './sale-orders'
import { users } from '../accounts/users'
import { answer, refuse } from '../../portal'
import type { UserCall } from '../../portal'
import { now } from '../../records'
import { createOrder } from './draft'

const tonsPerTruck = 33

/**
 * Places an order. The request says what is wanted; prices, rights, sellers and addresses come from our own records.
 * An order at a price that isn't valid any more is refused, so that nobody pays a price that they haven't seen.
 */
export function placeOrder(call: UserCall) {
  const { user, company, body } = call
  const one = goods.get(body.goods_id)
  if (!one)
    return refuse('商品不存在')
  const sku = one.skuList.find(({ id }) => String(id) === String(body.sku_id))
  const count = Number(body.buy_number_cars)
  const address = one.physical_virtual ? findOwn(call, body.receive_id) : undefined
  const full = priceOf(one, sku)
  const discount = possibleDiscounts(one, sku).find(less => full - less === Number(body.goods_price ?? full))
  const coupon = usableCoupon(user.id, body.coupon_id)

  const problem = findCompanyProblem(body.buyer_org_id, company?.id) ?? findBuyerProblem(call, one) ?? findGoodsProblem(one, sku)
  if (problem)
    return refuse(problem)
  if (!Number.isInteger(count) || count < 1 || count > 100)
    return refuse('请选择购买数量')
  if (one.physical_virtual && !address)
    return refuse('请选择收货地址')
  if (!one.physical_virtual && !/^1[3-9]\d{9}$/.test(body.buyer_phone))
    return refuse('请输入正确的微信手机号')
  if (discount === undefined)
    return refuse(`商品价格已变为￥${full}，请返回商品重新下单`)
  if (body.coupon_id && !coupon)
    return refuse('优惠券已使用或已过期')
  if (one.product_type === '地图' && coupon && Number(coupon.amount) > (full - discount) * count - 1)
    return refuse('优惠券面额过大，实付需≥1元')

  const draft = {
    ...createOrder({
      user,
      company,
      goods: one,
      sku,
      count,
      price: full,
      discount,
      trade: body.trade_type === '自提' ? '自提' : one.settlement_mode === '两票' ? '一票到厂' : '平台代找车',
      address,
      phone: body.buyer_phone,
    }, now()),
    coupon_id: coupon?.id,
  }
  const left = Math.floor(freeStock(one) / piece(one))
  if (left < count)
    return refuse(left > 0 ? `库存不足，目前最多可订${left}${one.product_type === '地图' ? '张' : '车'}` : '商品已售完')
  if (discount)
    sellInActivity(one.id, discount, count)
  const { id } = orders.add(draft)
  return answer({ id }, one.product_type === '地图' ? '下单成功，请支付' : '下单成功，请等待商家确认')
}

function findBuyerProblem({ user, company }: UserCall, one: Goods): string | undefined {
  if (user.restrictd || users.get(company?.owner_id)?.restrictd)
    return '您是黑名单用户，无法下单，请联系平台客服'
  if (one.product_type === '地图')
    return undefined
  if (!company)
    return '没有煤厂不可以购买商品'
  const buys = company.main_business === '主营个人业务' ? '一票' : '两票'
  return one.settlement_mode === buys ? undefined : `当前煤厂类型不可购买”${buys === '一票' ? '' : '不'}含税”的商品`
}

function findGoodsProblem(one: Goods, sku: GoodsSku | undefined): string | undefined {
  if (!one.goods_state)
    return '商品已下架'
  if (['暂时停产', '检修', '倒采面'].includes(one.produce_status!))
    return `煤矿${one.produce_status}，暂时不能下单`
  return one.skuList.length > 0 && (!sku || sku.sku_state === false) ? '该规格暂不可售，请重新选择' : undefined
}

/** If there are several specifications, each has its own price. */
const ownPrice = (one: Goods, sku: GoodsSku | undefined) => one.skuList.length > 1 ? sku?.goods_price : undefined

const priceOf = (one: Goods, sku: GoodsSku | undefined) => ownPrice(one, sku) || one.goods_price

/** How much less a buyer may pay: nothing, or the discount of a running group-buying offer. */
const possibleDiscounts = (one: Goods, sku: GoodsSku | undefined) => ownPrice(one, sku) ? [0] : [0, ...discountsOf(one.id)]

const piece = (one: Goods) => one.product_type === '地图' ? 1 : tonsPerTruck

/** The stock that isn't reserved for open orders. */
function freeStock(one: Goods) {
  const open = orders.where(order => order.goods_id === one.id && !order.paid_time && ['待确认', '备货中', '待调车', '进行中'].includes(stateOf(order)))
  const promised = open.reduce((sum, order) => {
    const bills = billsOf(order)
    return sum + (order.closed ? bills.length : order.buy_number_cars) - bills.filter(bill => bill.goods_deliver_time).length
  }, 0)
  return one.stock - promised * piece(one)
}
