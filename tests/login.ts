import type { App } from './journey'
import { expect } from './journey'

export const login = 'subPackages/mine-package/login/mobileLogin'
export const codePage = 'subPackages/mine-package/login/verificationCode'

/** Drags the piece of the captcha's puzzle into its place, or `beside` rpx away from it. */
export async function slide(app: App, phone: string, beside = 0) {
  await expect(app.page.getByText('向右拖动滑块完成拼图')).toBeVisible()
  await expect(app.page.locator('.slider-captcha.ready')).toBeVisible()
  const [{ x }] = (await app.records('captchas')).filter(one => one.mobile === phone)
  const thumb = (await app.page.locator('.slider-captcha .thumb').boundingBox())!
  const fingers = await app.page.context().newCDPSession(app.page)
  const touch = (type: 'touchStart' | 'touchMove', way: number) =>
    fingers.send('Input.dispatchTouchEvent', { type, touchPoints: [{ x: thumb.x + 20 + way, y: thumb.y + 15 }] })
  const way = (x + beside) * 390 / 750
  await touch('touchStart', 0)
  for (const part of [0.2, 0.6, 0.9, 1]) {
    await touch('touchMove', way * part)
    await app.page.waitForTimeout(50) // the back end rejects a puzzle that is solved faster than a finger can move
  }
  await fingers.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] })
}

export async function askForCode(app: App, phone: string) {
  await app.arrive(login)
  await expect(app.top.getByLabel('手机号')).toBeFocused()
  await expect(app.top.getByLabel('手机号')).toHaveValue('')
  await app.page.keyboard.type(phone)
  await app.top.getByRole('button', { name: '获取验证码' }).click()
  await app.top.getByRole('button', { name: '同意并继续' }).click()
}

export const codeFor = async (app: App, phone: string): Promise<string> =>
  (await app.records('sms codes')).find(one => one.phone === phone).code

/** From the login page to the end of the login. */
export async function signInByPhone(app: App, phone: string) {
  await askForCode(app, phone)
  await slide(app, phone)
  await app.arrive(codePage)
  await app.page.keyboard.type(await codeFor(app, phone))
  await expect(app.top).not.toHaveAttribute('data-route', codePage)
}
