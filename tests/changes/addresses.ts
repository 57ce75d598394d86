import type { Change } from '../changes.spec'
import type { App } from '../journey'

const folder = 'subPackages/mine-package/shipping-address'
const count = async (app: App) => (await app.records('delivery addresses')).length

async function fillIn(app: App) {
  await app.store({ developmentPhone: { position: 'denied' } }) // without a position the region is chosen from a list
  await app.open(`${folder}/add-shipping-address`)
  await app.top.getByRole('button', { name: '所在地区' }).click()
  await app.top.getByRole('button', { name: '确定', exact: true }).click()
  await app.top.getByPlaceholder('街道等详细地址').fill('东风路1号')
}

export default [
  { name: 'an address is added', open: fillIn, taps: ['保存'], path: '/delivery_address/add_buy_info_address', count, done: '添加成功' },
  { name: 'an address is deleted', open: app => app.open(`${folder}/shipping-address`), taps: ['删除', '确定'], path: '/delivery_address/delete_buy_info_address', count: async app => -await count(app), done: '删除成功' },
] satisfies Change[]
