import type { Change } from '../changes.spec'
import type { App } from '../journey'

const plans = 'subPackages/mine-package/vip/index'

async function buy(app: App) {
  await app.open(plans)
  await app.top.getByRole('button', { name: '续费' }).click()
  await app.top.getByRole('button', { name: '提交订单' }).click()
  await app.top.getByRole('button', { name: '确认付款' }).waitFor()
  const [order] = await app.records('membership orders')
  await app.act('会员订单', order.id, '确认收款')
  await app.open(plans)
}

const count = async (app: App) => (await app.records('membership orders')).filter(order => order.status === '已退款').length

const openCheckout = async (app: App) => {
  await app.open(plans)
  await app.top.getByRole('button', { name: '续费' }).click()
  await app.top.getByRole('button', { name: '提交订单' }).waitFor()
}

export default [
  { name: 'a membership is ordered', open: openCheckout, taps: ['提交订单'], path: '/buyer_vip_order/add_buyer_vip_order_buy', count: async app => (await app.records('membership orders')).length, done: app => app.top.getByText('Kalvora收银台') },
  { name: 'a membership is refunded', open: buy, taps: ['申请退款', '确认'], path: '/buyer_vip_order/get_buyer_vip_order_apply_refund', count, done: '退款申请成功，款项将原路退回' },
] satisfies Change[]
