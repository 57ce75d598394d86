import { addQuery } from '../src/utils/url'
import { expect, test } from './journey'

test('a merchant updates the prices of three mines one after the other, and the mall uses them', async ({ app }) => {
  await app.signIn('13800000004')
  await app.open('pages/mine/mine')
  await app.top.getByText('切换卖家版').click()
  await app.top.getByRole('button', { name: '报价', exact: true }).click()
  await expect(app.top.locator('article')).toHaveCount(3)
  await expect(app.top.getByText('未更新')).toHaveCount(3)
  await app.top.getByRole('button', { name: '更新价格' }).first().click()

  const price = app.top.getByLabel(/^更新价格/).first()
  const next = app.top.getByRole('button', { name: '提交并继续更新' })
  const mine = app.top.locator('header dd').last()
  const before = Number(await price.inputValue())
  const keys = app.page.keyboard
  await price.press('End')
  for (let digit = 0; digit < 4; digit++)
    await keys.press('Backspace')
  await next.click()
  await expect(app.page.getByText('请填写更新价格')).toBeVisible()
  await price.press('End')
  await keys.type('1050')
  const rise = app.top.getByLabel(/^涨幅/).first()
  await expect(rise).toHaveValue(`${1050 - before}`)
  await rise.fill('0')
  await rise.press('End')
  await keys.type('-15')

  // The response to the first sheet gets lost, but its prices are saved, and the next sheet opens.
  await app.injectFault({ path: '/supplier/batch_update_price', lose: true })
  for (let sheet = 1; sheet <= 3; sheet++) {
    const name = await mine.textContent()
    await next.click()
    if (sheet < 3)
      await expect(mine).not.toHaveText(name!)
  }
  await expect(app.top.getByText('已更新')).toHaveCount(3)

  const prices = await app.records('own prices')
  expect(prices[0]).toMatchObject({ product_price: 1050, vote_gains: -15 })
  const sold = (await app.records('goods')).find(({ id }) => id === prices[0].goods_id)
  expect(Math.abs(sold.goods_price - 1050)).toBeLessThanOrEqual(15)
})

test('two phones update one price sheet, and neither resets the other\'s prices', async ({ app }) => {
  await app.setTime('2027-01-05 10:00:00')
  const sheet = { supplier_id: 5001, mine_factory_id: 1002 }
  const others = (await app.records('goods')).find(one => one.producer_id === 1002 && one.supplier_id > 5001)
  await app.act('商品', others.id, '换商家', '5001')
  await app.signIn('13800000004')

  const { token } = await app.control('sign-in', { phone: '13800000004' })
  const ask = async (path: string, data: object) =>
    (await app.page.request.post(`/sample/prod/buyer_portal/supplier/${path}`, { headers: { authorization: token }, data })).json()
  const readPrices = async (): Promise<any[]> => (await ask('get_update_price_goods_list', sheet)).data.flatMap((one: any) => one.skuList)
  const prices = async () => (await readPrices()).map(sku => sku.product_price)
  /** The other phone sends the whole sheet as well. */
  const setElsewhere = async (price: number, execute_time: string) => {
    const goods_price_list = (await readPrices()).map((sku, i) => {
      const product_price = i ? sku.product_price : price
      const { add_price = 0, social_bargaining = 0, reduce_price = 0 } = sku
      return { ...sku, product_price, vote_gains: product_price - sku.product_price, goods_price: product_price + add_price - social_bargaining - reduce_price }
    })
    expect(await ask('batch_update_price', { execute_time, goods_price_list })).toMatchObject({ ok: true })
  }

  const open = () => app.open('subPackages/package-four/quote/update-price/index?supplier_id=5001&mine_factory_id=1002')
  const price = (place: number) => app.top.getByLabel(/^更新价格/).nth(place)
  const submit = () => app.top.getByRole('button', { name: '提交', exact: true }).click()
  const question = app.page.getByRole('dialog').filter({ hasText: '内容有变化，请核对' })

  await open()
  await price(1).fill('711')
  await setElsewhere(777, '2026-12-30 08:00:00')
  await submit()
  await app.arrive('pages/index/index')
  expect(await prices()).toEqual([777, 711])
  const [first] = await app.records('own prices')
  const goods = (await app.records('goods')).find(({ id }) => id === first.goods_id)
  expect(goods.update_time, 'a new price isn\'t back-dated').toMatch(/^2027-01-05 10:0/)
  expect(goods.gains, 'a price that stays keeps its last rise').toBe(first.vote_gains)

  // Both phones change the price of the same coal, the other one from tomorrow on.
  await open()
  await price(0).fill('790')
  await setElsewhere(800, '2027-01-06 08:00:00')
  await submit()
  await expect(question).toContainText('¥777/吨 → ¥800/吨')
  await expect(question).toContainText('价格执行时间：立即 → 2027-01-06 08:00')
  await question.getByRole('button', { name: '再看看' }).click()
  await expect(app.top).toContainText('2027-01-06 08:00')
  await expect(price(0)).toHaveValue('790')
  await expect(app.top.getByLabel(/^涨幅/).first()).toHaveValue('-10')
  await submit()
  await app.arrive('pages/index/index')
  expect(await prices()).toEqual([790, 711])
  expect((await app.records('own prices')).at(-1).execute_time).toBe(Date.parse('2027-01-06T08:00:00+08:00'))
})

test('a coal added after the price sheet was opened isn\'t sent without a price', async ({ app }) => {
  await app.signIn('13800000004')
  await app.open('subPackages/package-four/quote/update-price/index?supplier_id=5001&mine_factory_id=1002')
  await app.top.getByLabel(/^更新价格/).first().fill('711')
  await app.page.route('**/get_update_price_goods_list', async (route) => {
    const answer = await (await route.fetch()).json()
    const [one] = answer.data
    const [sku] = one.skuList
    answer.data.push({ ...one, goods_id: 1, skuList: [{ ...sku, id: 1, goods_id: 1, product_price: null }] })
    await route.fulfill({ json: answer })
  })
  let sent = 0
  await app.page.route('**/batch_update_price', (route) => {
    sent++
    return route.continue()
  })
  await app.top.getByRole('button', { name: '提交', exact: true }).click()
  await expect(app.page.getByRole('alert').last()).toHaveText('请填写更新价格')
  expect(sent).toBe(0)
})

test('a mine without coal doesn\'t stop the update of the next mines', async ({ app }) => {
  const mines = [1024, 1049].map(mine_factory_id => ({ supplier_id: 5001, mine_factory_id }))
  for (const one of (await app.records('goods')).filter(({ producer_id, supplier_id }) => producer_id === 1024 && supplier_id === 5001))
    await app.act('商品', one.id, '下架')
  await app.signIn('13800000004')
  await app.open(addQuery('subPackages/package-four/quote/update-price/index', { ...mines[0], ids: mines }))
  await expect(app.top).toContainText('暂无数据')
  await app.top.getByRole('button', { name: '提交并继续更新' }).click()
  await expect(app.top).toContainText('汾塬')
})
