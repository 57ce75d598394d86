import { expect, test } from './journey'

test('a merchant sets the prices of three mines one after the other, and the mall asks them from their hour on', async ({ app }) => {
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

  // The answer to the first sheet gets lost; it was done, and the next one comes all the same.
  await app.disturb({ path: '/supplier/batch_update_price', lose: true })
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
