import { addQuery } from '../../src/utils/url'
import type { Change } from '../changes.spec'
import type { App } from '../journey'

const company = 2003
const orderPage = (name: string, query: object = {}) => addQuery(`subPackages/mine-package/order/${name}`, query)
const count = (records: string, fits: (record: any) => unknown = () => true) => async (app: App) => (await app.records(records)).filter(fits).length

async function fillOrder(app: App, buyer: number, data: any, choice: object) {
  const address = (await app.records('delivery addresses')).find(one => one.buyer_org_id === buyer)
  await app.open(addQuery('subPackages/mine-package/add-order/add-order', { data: JSON.stringify(data), address: JSON.stringify(address), carNum: 2, ...choice }))
}

/** The back end stores the price before the group discount, so the app has to find this order without comparing prices. */
async function fillGroupOrder(app: App) {
  const [offer] = await app.records('group-buying')
  await fillOrder(app, 2002, (await app.records('goods')).find(({ id }) => id === offer.goods_id), { activityId: offer.id })
}

/** Screened coal has a price of its own. */
async function fillScreened(app: App) {
  const goods = (await app.records('goods')).find(one => one.goods_state && one.produce_status === '正常生产' && one.product_type === '块煤' && one.settlement_mode === '两票' && one.skuList.length > 1)
  await fillOrder(app, company, goods, { skuCheckedId: goods.skuList[1].id, filterType: true })
}

/** The first matching detail bill of the company's coal orders. Each truck has one. */
async function findBill(app: App, fits: (bill: any, order: any) => unknown) {
  const orders = new Map((await app.records('sale orders')).map(order => [order.id, order]))
  return (await app.records('detail bills')).find(({ sale_order_id, ...bill }) => {
    const order = orders.get(sale_order_id)
    return order.buyer_org_id === company && order.commerce_type === '块煤' && fits(bill, order)
  })
}

async function openLoad(app: App) {
  const bill = await findBill(app, (bill, order) => bill.goods_deliver_time && !bill.goods_receive_time && order.goods_order_settlement_type === '按实发')
  await app.open(orderPage('order-detail-list', { id: bill.sale_order_id, buy_order_status: '待收货' }))
}

async function fillInPlate(app: App) {
  await app.open(orderPage('order'))
  await app.top.getByRole('button', { name: '录入车牌' }).first().click()
  await app.top.getByLabel('司机手机号').first().fill('13800000021')
  await app.top.getByLabel('车牌号').first().fill('晋A12345')
}

async function fillInEvaluation(app: App) {
  const bill = await findBill(app, bill => bill.goods_receive_time && !bill.evaluate_time)
  await app.open(orderPage('order-evaluation', { goods_detailed_order_id: bill.id }))
  await app.top.getByPlaceholder('展开说说对商家的想法吧').fill('块度匀，发热量和化验单一样')
}

/** Changes the stars and keeps the comment. */
async function changeEvaluation(app: App) {
  const [{ goods_detailed_order_id, goods_order_id }] = (await app.records('evaluations')).filter(one => one.buyer_org_id === company)
  await app.open(orderPage('order-evaluation', { pageType: 'edit', goods_detailed_order_id, goods_order_id }))
  await app.top.getByRole('radio').nth(1).click()
}

const poorQuality = (evaluation: any) => evaluation.buyer_org_id === company && evaluation.goods_quality_degree === 2

export default [
  { name: 'coal is ordered at a group price', phone: '13800000002', open: fillGroupOrder, taps: ['提交订单'], path: '/sale_order/add_sale_order', count: count('sale orders'), done: '下单成功，请等待商家确认' },
  { name: 'screened coal is ordered', open: fillScreened, taps: ['提交订单'], path: '/sale_order/add_sale_order', count: count('sale orders'), done: '下单成功，请等待商家确认' },
  { name: 'an order is cancelled', open: app => app.open(orderPage('order')), taps: ['取消订单', '确认'], path: '/sale_order/update_sale_order_status_cancel', count: count('sale orders', order => order.cancel_time), done: '订单已取消' },
  { name: 'plates are entered', open: fillInPlate, taps: ['保存'], path: '/sale_order_detailed/add_sale_order_detailed', count: count('detail bills'), done: '录入成功，请支付定金' },
  { name: 'a load is received', open: openLoad, taps: ['确认收货', '确认'], path: '/sale_order_detailed/update_inspection_receive', count: count('detail bills', bill => bill.goods_receive_time), done: '收货成功' },
  { name: 'a load is evaluated', open: fillInEvaluation, taps: ['提交'], path: '/evaluate/add_evaluate_buyer', count: count('evaluations'), done: '评价成功' },
  { name: 'an evaluation is changed', open: changeEvaluation, taps: ['提交'], path: '/evaluate/update_evaluate_buyer', count: count('evaluations', poorQuality), done: '评价成功' },
] satisfies Change[]
