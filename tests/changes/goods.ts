import type { Change } from '../changes.spec'
import type { App } from '../journey'

const goodsPage = 'subPackages/mine-package/goods-details/goods-details?id=10001'
const count = async (app: App) => (await app.records('goods-follows')).length

async function collect(app: App) {
  await app.open(goodsPage)
  await app.settle()
  await app.top.getByRole('button', { name: '收藏', exact: true }).click()
  await app.top.getByRole('button', { name: '已收藏', exact: true }).waitFor()
}

export default [
  { name: 'a goods is collected', open: app => app.open(goodsPage), taps: ['收藏'], path: '/buyer_follow_seller_goods/insert_buyer_follow_seller_goods', count, done: '收藏成功' },
  { name: 'a goods is taken out of the collection', open: collect, taps: ['已收藏'], path: '/buyer_follow_seller_goods/del_buyer_follow_seller_goods', count: async app => -await count(app), done: '已取消收藏' },
] satisfies Change[]
