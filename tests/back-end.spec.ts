import { expect, test } from './journey'

const sample = 'parts/app/parts/BackEnd'
const goods = '/goods_elasticsearch/get_type_product_list'

test('three requests without a valid session open one login page', async ({ app }) => {
  await app.open(sample)
  await app.top.getByRole('button', { name: '同时问三次我是谁' }).click()
  await app.arrive('subPackages/mine-package/login/mobileLogin')
  await app.pressBack()
  await app.arrive(sample)
  await expect(app.top.getByLabel('回答').getByRole('listitem')).toHaveText(Array.from({ length: 3 }, () => '登录状态已失效'))

  await app.signIn()
  await app.open(sample)
  await app.top.getByRole('button', { name: '同时问三次我是谁' }).click()
  await expect(app.top.getByLabel('回答').getByRole('listitem')).toHaveText(['周启明', '周启明', '周启明'])
})

test('a list shows why it failed to load and can be reloaded', async ({ app }) => {
  const rows = app.top.getByRole('article')

  await app.injectFault({ path: goods, lose: true })
  await app.open(sample)
  await expect(app.top.getByRole('alert')).toContainText('抱歉，网络暂时不给力')
  await app.injectFault({ path: goods, refuse: '商品维护中' })
  await app.top.getByRole('button', { name: '重新加载' }).click()
  await expect(app.top.getByRole('alert')).toContainText('商品维护中')
  await app.top.getByRole('button', { name: '重新加载' }).click()
  await expect(rows).toHaveCount(10)

  // The next page fails: the loaded rows stay.
  await app.injectFault({ path: goods, status: 503 })
  await app.scrollToEnd()
  await app.top.getByRole('button', { name: '加载失败，点击重试' }).click()
  await expect(rows).toHaveCount(20)

  const answer = await app.hold({ path: goods })
  await app.open(sample)
  await expect(app.top.getByRole('status', { name: '加载中' })).toBeVisible()
  await answer.release()
  await expect(rows).toHaveCount(10)
})
