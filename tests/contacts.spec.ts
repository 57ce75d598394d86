import process from 'node:process'
import type { App } from './journey'
import { expect, test } from './journey'

const button = (app: App, name: string | RegExp) => app.top.getByRole('button', { name })

test('the sales contacts for lump coal have a call button, and can be added in WeChat', async ({ app }) => {
  await app.open('subPackages/package-three/telephone-ordering/index')
  await expect(button(app, '打电话').first()).toBeVisible()
  await button(app, '加微信').first().click()
  // The path that the mini program has to open, with the complete URL of the picture.
  await expect(app.page.getByRole('dialog')).toContainText(encodeURIComponent('/subPackages/package-three/telephone-ordering/index?url=http'))
})

test('contacts that fail to load can be reloaded, and a link can\'t show anybody else\'s QR code', async ({ app }) => {
  const open = (picture: string) => app.open(`subPackages/mine-package/join-us/join-us?url=${encodeURIComponent(`${process.env.APP_ADDRESS}sample/media/${picture}`)}`)
  await app.injectFault({ path: '/coal_manager/select_list2', status: 503 })
  await open('qr/lump-0.png')
  await expect(app.top.getByText('鄂尔多斯服务中心')).toBeVisible()
  await expect(button(app, '打电话')).toHaveCount(0)
  await button(app, '重新加载').click()
  await expect(app.page.locator('img[src*="qr/lump-0.png"]').first()).toBeVisible()

  await open('qr/somebody-else.png')
  await expect(button(app, '打电话').first()).toBeVisible()
  await expect(app.page.locator('img[src*="somebody-else"]')).toHaveCount(0)
})
