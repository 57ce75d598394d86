import type { Change } from '../changes.spec'
import type { App } from '../journey'

const contact = 'subPackages/mine-package/lookfor-car/addressBook-edit'

async function fillInContact(app: App) {
  await app.open(`${contact}?type=装货地&edit=新增`)
  await app.top.getByRole('textbox', { name: '联系人' }).fill('郝建军')
  await app.top.getByRole('textbox', { name: '手机号' }).fill('15400002222')
}

export async function fillInFreight(app: App) {
  await app.open('subPackages/mine-package/fabuhuoyun/fabuhuoyun')
  for (const place of [0, 1]) {
    await app.top.getByRole('button', { name: '请选择' }).first().click()
    await app.top.getByRole('listitem').nth(place).click()
    await app.top.getByRole('button', { name: '确认' }).click()
  }
  for (const [name, text] of [['运输费', '86'], ['货物名称', '块煤'], ['共需车辆', '3']])
    await app.top.getByRole('textbox', { name }).fill(text!)
}

const cancelled = async (app: App) => (await app.records('truck requests')).filter(({ transport_status }) => transport_status === '已取消').length

export default [
  { name: 'a contact for drivers is added', open: fillInContact, taps: ['保存'], path: '/buy_info_contacts/add_deliver_buy_info_contacts', count: async app => (await app.records('truck contacts')).length, done: '添加成功' },
  { name: 'a truck is requested on the one-page form', open: fillInFreight, taps: ['发布货运信息'], path: '/transport_order/add_transport_order', count: async app => (await app.records('truck requests')).length, done: '发布成功' },
  { name: 'a truck request is cancelled', open: app => app.open('subPackages/package-four/logistics-order/index'), taps: ['取消订单', '货不走了'], path: '/transport_order/update_transport_order_operate', count: cancelled, done: '取消成功' },
] satisfies Change[]
