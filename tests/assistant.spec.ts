import type { App } from './journey'
import { expect, test } from './journey'
import { login } from './login'

const page = 'subPackages/mine-package/ai-search/ai-search'
const button = (app: App, name: string | RegExp) => app.top.getByRole('button', { name, exact: true })
const answer = (app: App) => app.top.getByRole('article').last()
const waitForAnswer = (app: App) => expect(button(app, '发送')).toBeVisible({ timeout: 15_000 })
const chooseCourse = (app: App, course: string) => app.act('智能助手', '回答', course)

/** Types the question and sends it with the Enter key. */
async function ask(app: App, question: string) {
  await app.top.getByRole('textbox', { name: '问题' }).fill(question)
  await app.page.keyboard.press('Enter')
}

test('a buyer asks for coal, opens a result and comes back to the answer', async ({ app }) => {
  await app.signIn()
  await app.open('pages/index/index')
  await app.top.getByRole('button', { name: /AI|智能/ }).first().click()
  await app.arrive(page)

  const lumps = (await app.records('goods')).filter(one => one.goods_state && one.mining_area === '神木' && one.product_type === '块煤')
  const limit = lumps.map(one => one.goods_price).sort((a, b) => a - b)[2]
  const question = `神木的块煤，${limit}元以下`
  const written = await app.hold({ path: '/api/agent/execute' })
  await ask(app, question)
  await expect(button(app, '停止')).toBeVisible()
  await written.release()
  await expect(answer(app)).toContainText('为您找到')
  await waitForAnswer(app)
  const prices = (await answer(app).locator('.list-row strong').allTextContents()).map(text => Number.parseInt(text.slice(1)))
  expect(prices.length).toBeGreaterThan(2)
  expect(Math.max(...prices)).toBeLessThanOrEqual(limit)
  const found = answer(app).locator('.list-row').first()
  const title = (await found.locator('b').textContent())!
  await found.click()
  await app.arrive('subPackages/mine-package/goods-details/goods-details')
  await expect(app.top).toContainText(title)
  await app.pressBack()
  await expect(answer(app)).toContainText(title)

  // A second question doesn't replace the first answer.
  await ask(app, '帮我找车')
  await waitForAnswer(app)
  await expect(app.top.getByRole('article')).toHaveCount(2)
  await answer(app).getByRole('button', { name: /前往/ }).click()
  await app.arrive('subPackages/package-four/find-car/index')
  await app.pressBack()

  await button(app, '新会话').click()
  await expect(app.top.getByRole('article')).toHaveCount(0)
  await expect(button(app, question)).toBeVisible()
})

test('a growing answer doesn\'t scroll a reader away from an earlier one', async ({ app }) => {
  await app.signIn()
  await app.page.setViewportSize({ width: 390, height: 500 })
  await app.open(page)
  await ask(app, '东胜有哪些煤矿')
  await waitForAnswer(app)
  const conversation = app.top.locator('.conversation')
  const top = () => conversation.evaluate(box => Math.round(box.scrollTop))
  const distance = () => conversation.evaluate(box => Math.round(box.scrollHeight - box.clientHeight - box.scrollTop))
  await expect.poll(distance).toBeLessThan(3)

  await ask(app, '神木的块煤')
  await conversation.evaluate(box => box.scrollTo(0, 50))
  await waitForAnswer(app)
  expect(await top()).toBe(50)
})

test('a stopped answer ignores what arrives later', async ({ app }) => {
  await app.signIn()
  await app.open(page)
  await chooseCourse(app, '很慢')
  await app.top.getByRole('textbox', { name: '问题' }).fill('神木的块煤')
  await button(app, '发送').click({ clickCount: 2, delay: 60 }) // a double tap: the stop button then appears in the same place
  await expect(answer(app)).toContainText('正在')
  const next = app.top.getByRole('textbox', { name: '问题' })
  await next.fill('明天的价格')
  await button(app, '停止').click({ clickCount: 2, delay: 60 }) // the send button then appears there again
  await expect(answer(app)).toContainText('已停止本次回答。')
  await expect(next).toHaveValue('明天的价格')
  await chooseCourse(app, '正常')
  await ask(app, '东胜有哪些煤矿')
  await waitForAnswer(app)
  await expect(answer(app)).toContainText('东胜煤矿')
  await expect(app.top.getByRole('article').first()).toContainText('已停止本次回答。')
})

test('a broken answer shows the reason and can be requested again', async ({ app }) => {
  await app.signIn()
  await app.open(page)
  for (const [course, reason] of [['中途出错', '查询人数较多，请稍后再试'], ['中途断线', 'Mavvi请求失败']] as const) {
    await chooseCourse(app, course)
    await ask(app, '神木的块煤')
    await expect(answer(app).getByRole('alert')).toHaveText(reason)
    await expect(answer(app)).not.toContainText('回答是否有帮助')
  }
  await app.injectFault({ path: '/api/agent/execute', refuse: '今日提问次数已用完' })
  await ask(app, '神木的块煤')
  await expect(answer(app).getByRole('alert')).toHaveText('今日提问次数已用完')
  await chooseCourse(app, '没有结束')
  await button(app, '重新提问').click()
  await waitForAnswer(app)
  await expect(answer(app).locator('.list-row').first()).toBeVisible()
  await expect(button(app, '重新提问')).toHaveCount(0)
})

test('a rating with many stars is sent at once, one with few stars needs a reason', async ({ app }) => {
  await app.signIn()
  await app.open(page)
  await ask(app, '神木的块煤')
  await waitForAnswer(app)
  const stars = answer(app).getByRole('radio')
  const rated = async () => (await app.records('assistant answers')).at(-1)
  await stars.nth(4).click()
  await expect(app.page.getByText('感谢您的评价')).toBeVisible()
  expect(await rated()).toMatchObject({ score: 5 })

  await stars.nth(1).click()
  const dialog = app.page.getByRole('dialog')
  await dialog.getByRole('button', { name: '提交' }).click()
  await expect(app.page.getByText('请选择问题原因')).toBeVisible()
  await dialog.getByRole('radio', { name: '信息不完整' }).click()
  await dialog.getByPlaceholder('补充您的意见（选填）').fill('没有运费')
  await app.injectFault({ path: `/api/agent/answers/${(await rated()).id}/feedback`, refuse: '暂时不能评分' })
  await dialog.getByRole('button', { name: '提交' }).click()
  await expect(app.page.getByText('暂时不能评分')).toBeVisible()
  await dialog.getByRole('button', { name: '提交' }).click()
  await expect(dialog).toBeHidden()
  expect(await rated()).toMatchObject({ score: 2, reason: 'INCOMPLETE', comment: '没有运费' })
})

test('code and unsafe links in an answer are shown as plain text', async ({ app }) => {
  await app.signIn()
  await app.open(page)
  await chooseCourse(app, '夹带网页代码')
  await ask(app, '今天有什么行情')
  await waitForAnswer(app)
  await expect(answer(app)).toContainText('<script>alert(2)</script>')
  await expect(answer(app).locator('script, img[src="x"]')).toHaveCount(0)
  await expect(answer(app).getByRole('link')).toHaveText(['行情公告'])
  for (const text of ['领取优惠', '打开应用']) {
    await answer(app).getByText(text).click()
    await app.arrive(page)
  }
  await answer(app).getByRole('link').click()
  await app.arrive('subPackages/mine-package/webView/webView')
})

test('a link shows the goods that match the question, or those of one mine', async ({ app }) => {
  const result = (query: Record<string, string>) => app.open(`subPackages/mine-package/ai-search/search-result?${new URLSearchParams(query)}`)
  const asked = app.page.waitForRequest(request => request.url().endsWith('/get_seller_goods_page_jingang_district'))
  await result({ state: 'goods', params: JSON.stringify({ productType: '块煤', blockType: '六零块,没有这种', calorificRange: '5000-' }) })
  expect((await asked).postDataJSON().param.map(({ field, value }: { field: string; value: unknown }) => `${field} ${value}`))
    .toEqual(['goodsState true', 'sort 99', 'blockType 六零块', 'calorificRange 5000-9999', 'productType 块煤'])
  await expect(app.top.locator('.good-card').first()).toContainText('六零块')

  const [mine] = (await app.records('goods')).filter(one => one.goods_state && one.producer_id)
  const own = (await app.records('goods')).filter(one => one.goods_state && [one.producer_id, one.mine_factory_id].includes(mine.producer_id))
  await result({ mineFactoryType: '煤矿', mineFactoryId: mine.producer_id })
  await expect(app.top.locator('.good-card')).toHaveCount(Math.min(own.length, 30))
  await button(app, '价格').click()
  await expect(app.top.locator('.good-price b').first()).toContainText(String(Math.min(...own.map(one => one.goods_price))))
})

test('the conversation stays when the session expires', async ({ app }) => {
  await app.signIn()
  await app.open(page)
  await ask(app, '神木的块煤')
  await waitForAnswer(app)
  await app.act('用户', 1003, '登录过期')
  await ask(app, '东胜有哪些煤矿')
  await app.arrive(login)
  await app.pressBack()
  await expect(answer(app)).toContainText('登录状态已失效')
  await expect(app.top.getByRole('article')).toHaveCount(2)
})

test('an answer is shown unformatted until the code for its formatting has loaded', async ({ app }) => {
  let isLost = true
  await app.page.route(/\/markdown\b/, route => isLost ? route.abort() : route.continue())
  await app.signIn()
  await app.open(page)
  await ask(app, '帮我找车')
  await waitForAnswer(app)
  await expect(answer(app)).toContainText('可以在**物流找车**里')
  isLost = false
  await app.setVisibility('hidden')
  await app.setVisibility('visible')
  await expect(answer(app)).toContainText('可以在物流找车里')
})
