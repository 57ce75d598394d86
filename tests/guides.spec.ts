import type { App } from './journey'
import { expect, test } from './journey'

const mine = 'subPackages/mine-package'
const button = (app: App, name: string | RegExp) => app.top.getByRole('button', { name })

test('a new buyer reads the guide after the login, finds coal by grade and returns to the home page', async ({ app }) => {
  await app.signIn()
  await app.open(`${mine}/coal-boss/coal-boss?from=login`)
  await button(app, '新手指南').click()
  await button(app, '定金是多少').click()
  await expect(app.top.getByText('定金原路退回')).toBeVisible()
  await app.pressBack()
  await app.arrive(`${mine}/coal-boss/product-guide-new`)
  await app.pressBack()
  await button(app, '什么是好煤').click()
  await button(app, '优等精煤').click()
  await app.arrive(`${mine}/search/search-result`)
  await expect(app.top.getByText(/大卡/).first()).toBeVisible()
  await app.pressBack()
  await app.arrive(`${mine}/coal-boss/mass-systm`)
  await app.pressBack()
  await button(app, '返回').click()
  await app.arrive('pages/index/index')
})

test('contract templates open as PDF or Word file, and their downloads are counted', async ({ app }) => {
  await app.signIn()
  await app.open('subPackages/package-two/contract-template/contract-template')
  const open = async (name: string) => {
    // Files that the browser can show open in a new tab.
    const opened = Promise.race([
      app.page.waitForEvent('download').then(file => file.suggestedFilename()),
      app.page.waitForEvent('popup').then(async (tab) => {
        await tab.waitForURL(/^blob:/)
        const type = await tab.evaluate(() => document.contentType)
        await tab.close()
        return type
      }),
    ])
    const row = app.top.getByRole('article').filter({ hasText: name })
    await row.getByRole('button', { name: '查看' }).click()
    return opened
  }
  expect(await open('煤炭采购框架协议')).toMatch(/\.docx$/)
  await expect(app.top.getByRole('article').filter({ hasText: '煤炭采购框架协议' })).toContainText('下载次数：1041')
  expect(await open('块煤买卖合同')).toMatch(/pdf$/)
  await app.injectFault({ path: '/media/contract/template-1.pdf', status: 503 })
  await button(app, '查看').first().click()
  await expect(app.page.getByText('文件加载失败')).toBeVisible()
})

test('another user\'s promotion code can be entered once; unknown and own codes are refused', async ({ app }) => {
  await app.signIn()
  await app.open(`${mine}/extension-code/mine-extension-code`)
  await expect(app.top.locator('strong')).toHaveText(/^\d{6}$/)
  const own = (await app.top.locator('strong').textContent())!

  await app.open(`${mine}/extension-code/extension-code`)
  const field = () => app.page.getByLabel('专属下载码', { exact: true })
  const enter = async (code: string, told: string) => {
    await field().fill(code)
    await app.page.getByRole('button', { name: '确认' }).click()
    await expect(app.page.getByText(told)).toBeVisible()
  }
  await button(app, '填写他人专属下载码').click()
  await enter('', '请填写专属下载码')
  await enter(own, '不能填写自己的专属下载码')
  await enter('000000', '专属下载码不存在')
  const other = (await app.records('promotion codes')).find(one => one.promo_code !== own).promo_code
  await enter(other, '填写成功')
  await expect(field()).toBeHidden()
  await button(app, '填写他人专属下载码').click()
  await expect(field()).toBeDisabled()
  await expect(field()).toHaveValue(other)
})
