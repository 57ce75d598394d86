import type { Locator } from '@playwright/test'
import { addQuery } from '../src/utils/url'
import type { App } from './journey'
import { expect, test } from './journey'

const sample = 'parts/components/place-picker/place-picker'

const rows = (app: App) => app.top.getByRole('listitem')
const nameOf = async (row: Locator) => (await row.locator('.name').textContent())!
const field = (app: App) => app.top.getByRole('searchbox')
const confirm = (app: App) => app.top.getByRole('button', { name: '确认' })

/** The place that the sample page has received. */
async function answer(app: App): Promise<Record<string, any>> {
  await app.arrive(sample)
  await expect(app.top.locator('pre')).toContainText('{')
  return JSON.parse((await app.top.locator('pre').textContent())!)
}

async function ask(app: App, way: string) {
  await app.top.getByRole('button', { name: way }).click()
  await expect(app.top).not.toHaveAttribute('data-route', sample)
}

async function drag(app: App, down: number) {
  const { x, y, width, height } = (await app.top.locator('.map-view').boundingBox())!
  await app.page.mouse.move(x + width / 2, y + height / 2)
  await app.page.mouse.down()
  await app.page.mouse.move(x + width / 2, y + height / 2 + down, { steps: 8 })
  await app.page.waitForTimeout(100) // held still, so that the map doesn't glide on
  await app.page.mouse.up()
}

test.beforeEach(async ({ app }) => {
  await app.signIn()
  await app.open(sample)
})

test('a place chosen from the list near the marker is returned with its name and region', async ({ app }) => {
  await ask(app, '点标记选点')
  const second = rows(app).nth(1)
  const name = await nameOf(second)
  await second.click()
  await expect(second.getByRole('button')).toHaveAttribute('aria-pressed', 'true')
  await confirm(app).click()
  const place = await answer(app)
  expect(place).toMatchObject({ name, location: { lat: place.latitude, lng: place.longitude }, cityid: place.citycode })
  expect(place.address && place.province && place.district && place.adcode).toBeTruthy()
})

test('a choice is kept when the map service fails, and can be confirmed again', async ({ app }) => {
  await ask(app, '点标记选点')
  await expect(rows(app).first()).toBeVisible()
  const path = '/gao_de_map/get_global_inverse_geocoding'
  await app.injectFault({ path, refuse: '维护中' })
  await confirm(app).click()
  await expect(app.page.getByText('获取逆地理编码出错')).toBeVisible()
  await app.injectFault({ path, status: 502 })
  await confirm(app).click()
  await expect(app.page.getByText('网络错误')).toBeVisible()
  await confirm(app).click()
  const place = await answer(app)
  expect(place.name).toBe(place.address) // no place was chosen, so the point's own address names it

  await app.injectFault({ path, status: 502 })
  await ask(app, '点标记选点')
  await app.top.getByRole('button', { name: '重新加载' }).click()
  await expect(rows(app).first()).toBeVisible()
  await app.pressBack()

  // The address of the previous place isn't shown for a pin that was moved.
  await ask(app, '移动地图选点')
  await expect(app.top.locator('strong')).not.toHaveText('移动地图选择地址')
  await app.injectFault({ path, status: 502 })
  await drag(app, 160)
  await expect(app.top.locator('strong')).toHaveText('没有读到这里的地址')
  await app.top.getByRole('button', { name: '重新加载' }).click()
  await confirm(app).click()
  expect((await answer(app)).address).toBeTruthy()
})

test('a late response to an earlier search doesn\'t replace the newer results', async ({ app }) => {
  await ask(app, '点标记选点')
  await expect(rows(app).first()).toBeVisible()
  const earlier = await app.hold({ path: '/gao_de_map/get_gaodemap' })
  await field(app).fill('榆林')
  await earlier.asked()
  await field(app).fill('太原')
  await expect(rows(app).first()).toContainText('太原')
  await earlier.release()
  await app.settle()
  await expect(rows(app).first()).toContainText('太原')

  // Clearing the search shows the places around the marker again, which has moved to the place found.
  const name = await nameOf(rows(app).first())
  await rows(app).first().click()
  await field(app).fill('')
  await expect(rows(app).nth(3)).toContainText('太原市')
  await app.pressBack()
  await confirm(app).click()
  expect(await answer(app)).toMatchObject({ name, province: '山西省', city: '太原市' })
})

test('a place found by search keeps its name until the map is dragged', async ({ app }) => {
  await ask(app, '移动地图选点')
  await app.top.getByRole('button', { name: '搜索地址' }).click()
  await field(app).fill('神木')
  await app.top.getByRole('button', { name: '搜索', exact: true }).click()
  await expect(rows(app).first()).toContainText('神木')
  const name = await nameOf(rows(app).first())
  await rows(app).first().click()
  const title = app.top.locator('strong')
  await expect(title).toHaveText(name)
  await app.settle()
  await expect(title).toHaveText(name)
  await confirm(app).click()
  const found = await answer(app)
  expect(found).toMatchObject({ name, latitude: found.map_latitude, longitude: found.map_longitude })
  expect(found.address).toContain(name)

  // The map opens at the last place, without requesting its address again.
  const asked: string[] = []
  app.page.on('request', request => request.url().includes('inverse_geocoding') && asked.push(request.url()))
  await ask(app, '移动地图选点')
  await expect(title).toHaveText(name)
  await app.settle()
  expect(asked).toEqual([])

  await drag(app, 160)
  await confirm(app).click()
  const dragged = await answer(app)
  expect(dragged.latitude).toBeGreaterThan(found.latitude + 0.001)
  expect(dragged.longitude).toBeCloseTo(found.longitude, 3)
  expect(asked).toHaveLength(1)
})

test('places can be chosen without access to the phone\'s position', async ({ app }) => {
  await app.page.evaluate(() => window.kalvoraPhone!.setPosition('denied'))
  await ask(app, '移动地图选点')
  await expect(app.top.getByText('移动地图选择地址')).toBeVisible()
  await app.settle()
  await expect(app.page.getByText('获取定位失败，请检查定位权限')).toBeHidden()
  await app.top.getByRole('button', { name: '定位到我的位置' }).click()
  await expect(app.page.getByText('获取定位失败，请检查定位权限')).toBeVisible()
  await app.pressBack()

  await ask(app, '旧版选点')
  await confirm(app).click() // without a choice nothing is returned
  await app.arrive(sample)
  await expect(app.top.locator('pre')).toBeEmpty()

  await ask(app, '旧版选点')
  await app.top.locator('.map-view').click({ position: { x: 100, y: 150 } })
  await expect(rows(app).first()).toBeVisible()
  await confirm(app).click()
  const place = await answer(app)
  expect(place.name).toBeUndefined()
  expect(place.address && place.location.lat && place.city).toBeTruthy()
})

test('a place opens in the map app that the user chooses, and is shared as a card', async ({ app }) => {
  app.allow(/registered handler/) // the browser has none of the map apps
  const path = encodeURIComponent('/subPackages/a/b?id=1')
  const card = { provider: 'weixin', scene: 'WXSceneSession', type: 5, title: '东方&西方煤厂', miniProgram: { id: 'gh', path, type: 0, webUrl: 'https%3A%2F%2Fshare.example%2F' } }
  await app.open(addQuery('pages/location/location', {
    latitude: 40.1,
    longitude: 110.2,
    placeName: card.title,
    address: '一'.repeat(37),
    shareParam: JSON.stringify(card),
  }))
  await expect(app.top.getByText(`${'一'.repeat(35)}...`, { exact: true })).toBeVisible()

  await app.top.getByRole('button', { name: '导航' }).click()
  const handedOver = app.page.waitForRequest(/^androidamap:/)
  await app.page.getByText('高德地图').click()
  expect((await handedOver).url()).toBe(`androidamap://viewMap?sourceApplication=Kalvora&poiname=${encodeURIComponent(card.title)}&lat=40.1&lon=110.2`)

  for (let time = 0; time < 2; time++) {
    await app.top.getByRole('button', { name: '分享' }).click()
    await expect(app.page.getByText(`/pages/index/index?goto=${path}`, { exact: true })).toBeVisible()
    await app.page.getByRole('button', { name: '成功', exact: true }).click()
  }

  await app.page.evaluate(() => window.kalvoraPhone!.setApps([]))
  await app.top.getByRole('button', { name: '导航' }).click()
  await expect(app.page.getByText('没有安装任何地图应用，请先安装地图应用')).toBeVisible()
})
