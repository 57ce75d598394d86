import type { Change } from '../changes.spec'
import type { App } from '../journey'

const count = async (app: App) => (await app.records('shop-follows')).length
const openShop = (app: App) => app.open('subPackages/package-four/store/index?supplier_id=5002')

async function follow(app: App) {
  await openShop(app)
  await app.settle()
  await app.top.getByRole('button', { name: '关注', exact: true }).click()
  await app.top.getByRole('button', { name: '已关注', exact: true }).waitFor()
}

export default [
  { name: 'a shop is followed', open: openShop, taps: ['关注'], path: '/buyer_follow_merchants/insert_buyer_follow_merchants', count, done: '关注成功' },
  { name: 'a shop is unfollowed', open: follow, taps: ['已关注'], path: '/buyer_follow_merchants/del_buyer_follow_merchants', count: async app => -await count(app), done: '已取消关注' },
] satisfies Change[]
