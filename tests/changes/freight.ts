import type { Change } from '../changes.spec'
import type { App } from '../journey'

const board = 'subPackages/mine-package/freight/index'
const count = async (app: App) => (await app.records('quote-follows')).filter(({ type }) => type === 3).length

async function follow(app: App) {
  await app.open(board)
  await app.top.getByRole('region', { name: '全部线路' }).getByRole('button', { name: '关注线路' }).first().click()
  await app.page.clock.runFor(5000)
  await app.top.getByRole('heading', { name: '我关注的线路' }).waitFor()
}

export default [
  { name: 'a route is followed', open: app => app.open(board), taps: ['关注线路'], path: '/quote_follow/add_quote_follow', count, done: '关注成功' },
  { name: 'a route is unfollowed', open: follow, taps: ['取消关注'], path: '/quote_follow/delete_quote_follow', count: async app => -await count(app), done: '已取消关注' },
] satisfies Change[]
