import type { App } from './journey'
import { expect, test } from './journey'

const button = (app: App, name: string | RegExp) => app.top.getByRole('button', { name, exact: typeof name === 'string' })
const userOf = async (app: App, phone: string) => (await app.records('users')).find(user => user.phone === phone)

test('users without a membership can watch three times a day, then see the offer', async ({ app }) => {
  const phone = '13800000002'
  await app.signIn(phone)
  await app.open('pages/live/index')
  for (const left of [3, 2, 1]) {
    await expect(app.top.getByText(`还可体验${left}次功能`)).toBeVisible()
    await button(app, /四道柳/).click()
    await app.arrive('pages/live/detail')
    await app.pressBack()
  }
  await expect(app.top.getByText('还可体验0次功能')).toBeVisible()
  expect((await userOf(app, phone)).traffic_vip_remarks).toMatch(/:3$/)
  await button(app, /四道柳/).click()
  await button(app, '暂时不要').click()
  await app.arrive('pages/live/index')

  await app.control('clock', { forward: 24 * 60 })
  await button(app, /四道柳/).click()
  await app.arrive('pages/live/detail')
})

test('a member watches a road and sees how many trucks have passed', async ({ app }) => {
  await app.signIn()
  await app.open('pages/live/index')
  await expect(app.top.getByText('尊贵的VIP会员')).toBeVisible()
  await app.settle()
  const membership = await app.hold({ path: '/buyer_traffic_vip_order/get_user_traffic_vip_state' })
  await button(app, /弓家塔煤矿路口/).click()
  await expect(app.page.getByRole('status').filter({ hasText: '加载中' })).toBeVisible() // the tap shows an effect before the response
  await membership.release()
  await app.arrive('pages/live/detail-ai')
  const total = (name: string) => app.top.locator('.totals .card').filter({ hasText: name })
  await expect(total('当天总车辆')).toBeVisible()
  await expect(button(app, '全屏')).toBeVisible({ timeout: 30_000 }) // the stream runs

  await button(app, '近一周').click()
  await expect(total('较上周')).toContainText(/增加|减少|持平/)
  await button(app, '近一月').click()
  await expect(total('近一月总车辆')).toContainText('辆')

  const calendar = app.page.getByRole('dialog', { name: '选择日期' })
  const day = (name: string) => calendar.getByRole('button', { name, exact: true })
  await button(app, '请选择').click()
  await calendar.getByRole('button', { name: '上个月' }).click()
  const month = (await calendar.locator('header b').textContent())!.split('-').map(Number).join('-')
  await day(`${month}-12`).click()
  await day(`${month}-5`).click()
  await expect(button(app, /\/5 - .*\/12$/)).toBeVisible()
  await expect(total('总车辆')).toHaveCount(1)

  await button(app, '举报').click()
  await expect(app.page.getByText('举报成功！')).toBeVisible()
  expect((await app.records('feedback')).at(-1).content).toContain('弓家塔煤矿路口')

  // Leaving the page ends the stream.
  const video = (await app.top.locator('video').elementHandle())!
  await app.pressBack()
  await app.arrive('pages/live/index')
  await expect(app.page.locator('video')).toHaveCount(0)
  const events = () => app.page.evaluate(() => JSON.stringify(window.kalvoraPhone!.events))
  await expect.poll(events).toContain('traffic_situation_video_session_end')
  await expect.poll(() => video.evaluate(video => (video as HTMLVideoElement).readyState)).toBe(0)
})

test('a stream that breaks off or never begins says so, and can be tried again', async ({ app }) => {
  await app.signIn()
  await app.act('车流摄像头', 8005, '画面中断')
  await app.open('pages/live/index')
  await button(app, /巴图塔/).click()
  const notice = app.top.getByText('设备正在维护中，请耐心等待')
  await expect(notice).toBeVisible()
  await button(app, '重试').click()
  await expect(notice).toBeVisible()
  await notice.click({ position: { x: 20, y: 20 } })
  await app.arrive('pages/live/index')

  // The playlist loads, but its segments don't.
  const asked = app.page.waitForRequest(/\/camera\/road-\d+\.ts/)
  await app.page.route(/\/camera\/road-\d+\.ts/, () => {})
  await app.page.clock.install()
  await button(app, /四道柳/).click()
  await asked
  await app.page.clock.runFor(40_000)
  await expect(notice).toBeVisible()
  await app.page.unroute(/\/camera\/road-\d+\.ts/)
  await button(app, '重试').click()
  await expect(notice).toBeHidden()
  await expect(app.top.getByText('画面加载中')).toBeHidden({ timeout: 30_000 })

  // A phone call pauses the stream before it hides the app.
  const video = app.top.locator('video')
  await video.evaluate((video: HTMLVideoElement) => video.pause())
  await app.setVisibility('hidden')
  await app.setVisibility('visible')
  await expect(video).toHaveJSProperty('paused', false)
})
