import type { Change } from '../changes.spec'
import type { App } from '../journey'

const count = async (app: App) => (await app.records('goods-follows')).length

async function openGoods(app: App) {
  const { id } = (await app.records('goods')).find(one => one.goods_state)
  await app.open(`subPackages/mine-package/goods-details/goods-details?id=${id}`)
}

async function collect(app: App) {
  await openGoods(app)
  await app.settle()
  await app.top.getByRole('button', { name: '收藏', exact: true }).click()
  await app.top.getByRole('button', { name: '已收藏', exact: true }).waitFor()
  await app.page.clock.runFor(3000) // a tap right after the first one counts as a double tap
}

export default [
  { name: 'goods are added to the collection', open: openGoods, taps: ['收藏'], path: '/buyer_follow_seller_goods/insert_buyer_follow_seller_goods', count, done: '收藏成功' },
  { name: 'goods are removed from the collection', open: collect, taps: ['已收藏'], path: '/buyer_follow_seller_goods/del_buyer_follow_seller_goods', count: async app => -await count(app), done: '已取消收藏' },
] satisfies Change[]
