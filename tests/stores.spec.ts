import type { App } from './journey'
import { expect, test } from './journey'

const button = (app: App, name: string) => app.top.getByRole('button', { name, exact: true })
const store = (app: App) => app.page.frameLocator('.web-frame iframe')

test('a user finds one of 25 companies and switches to it', async ({ app }) => {
  await app.signIn('13800000007')
  await app.open('subPackages/mine-package/switchStore/switchStore')
  const rows = app.top.getByRole('listitem')
  await expect(rows).toHaveCount(10)
  await app.scrollToEnd()
  await expect(rows).toHaveCount(20)
  await app.scrollToEnd()
  await expect(rows).toHaveCount(25)

  await app.top.getByPlaceholder('输入煤厂名称').fill('槐嶂23号')
  await expect(rows).toHaveCount(1)
  await app.injectFault({ path: '/buyer_company/switch_buyer_company', refuse: '您不是该企业（煤厂）的成员' })
  await rows.getByRole('button').click()
  await expect(app.page.getByRole('alert')).toHaveText('您不是该企业（煤厂）的成员')
  await expect(app.page.getByRole('alert')).toBeHidden()
  await rows.getByRole('button').click()
  await expect(app.page.getByRole('alert')).toHaveText('切换成功！')
  await app.arrive('pages/index/index')
  const [user, token] = await app.page.evaluate(() => [JSON.parse(localStorage.userInfo), JSON.parse(localStorage.token)])
  expect(user).toMatchObject({ token, buyerCompany: { company_name: '槐嶂23号煤场' } })
})

test('a followed store can be opened again, and is shared without the user\'s token', async ({ app }) => {
  await app.signIn()
  await app.open('subPackages/package-two/store/store?seller_id=5003')
  const heading = store(app).getByRole('heading').first()
  await store(app).getByRole('button', { name: '关注', exact: true }).click()
  await expect(store(app).getByRole('button', { name: '已关注' })).toBeVisible()
  const name = (await heading.textContent())! // read only now: until the store has loaded, it is the platform's name

  await app.open('subPackages/package-two/store/store-follow-list')
  await expect(app.top.getByRole('listitem')).toContainText(name)
  await button(app, '进店逛逛').click()
  await expect(heading).toHaveText(name)
  await store(app).getByRole('button', { name: '分享' }).click()
  await app.page.getByText('分享到朋友圈').click()
  const link = app.page.getByText(/storeH5\?/)
  await expect(link).toContainText('type=share')
  await expect(link).not.toContainText('token')
  await app.page.getByRole('button', { name: '成功', exact: true }).click()
  await expect(app.page.getByRole('alert')).toHaveText('分享成功')
})

test('a store shows its licence', async ({ app }) => {
  const { business_license_photo } = (await app.records('companies')).find(one => one.business_license_photo)
  await app.open(`subPackages/package-two/business-license/business-license?business_license_photo=${encodeURIComponent(business_license_photo)}`)
  await expect(app.top.getByRole('img', { name: '营业执照' })).toHaveJSProperty('complete', true)
  await expect(app.top.getByText('注：以上营业执照信息来源于卖家自行申报')).toBeVisible()
})
