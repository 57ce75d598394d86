import type { App } from './journey'
import { expect, test } from './journey'

const folder = 'subPackages/mine-package/SearchCoal'
const button = (app: App, name: string | RegExp) => app.top.getByRole('button', { name, exact: typeof name === 'string' })
const cards = (app: App) => app.top.getByRole('article')

test.beforeEach(({ app }) => app.signIn())

test('a mine is found by its name, and scripts in its description are removed', async ({ app }) => {
  const mine = (await app.records('mines')).find(({ summary }) => summary.includes('<script>'))
  await app.open(`${folder}/index`)
  const words = app.top.getByRole('searchbox')
  await words.fill(mine.short_name.slice(0, 2))
  await app.top.getByRole('list', { name: '搜索建议' }).getByRole('button', { name: mine.short_name }).click()
  await app.arrive(`${folder}/search-result`)
  await expect(words).toHaveValue(mine.short_name)
  await cards(app).filter({ hasText: '类型：煤矿' }).first().getByRole('heading').click()

  await expect(app.top.getByRole('heading', { name: mine.short_name, level: 1 })).toBeVisible()
  await expect(app.top.getByText(mine.name)).toBeVisible()
  const text = app.top.locator('.rich-text')
  await expect(text.getByText('自动装车')).toBeVisible()
  await expect(text.locator('script, [onerror], [style*="fixed"]')).toHaveCount(0)

  await app.pressBack()
  await button(app, '返回').click()
  await app.arrive(`${folder}/index`)
  await expect(words).toHaveValue('')
})

test('a buyer finds mines that have stopped, watches the video of one and opens its goods', async ({ app }) => {
  await app.open(`${folder}/index`)
  await button(app, '生产状态').click()
  const sheet = app.page.getByRole('dialog', { name: '生产状态' })
  await sheet.getByRole('button', { name: '暂时停产' }).click()
  await sheet.getByRole('button', { name: '检修' }).click()
  await sheet.getByRole('button', { name: '确定' }).click()
  await expect(button(app, '2项筛选')).toBeVisible()
  const mines = app.top.locator('.producer-card')
  const stopped = (await app.records('mines')).filter(({ produce_status }) => ['暂时停产', '检修'].includes(produce_status))
  await expect(mines).toHaveCount(stopped.length)
  await expect(mines.filter({ hasText: /^暂时停产/ })).toContainText(/停产：\d{4}\.\d\d\.\d\d/)

  const withVideo = stopped.find(({ video_url }) => video_url)
  await mines.filter({ hasText: withVideo.short_name }).click()
  await app.top.locator('.pane:not(.aside)').getByRole('button', { name: '播放视频' }).click()
  await expect(app.top.locator('.full-video video')).toBeVisible()
  await app.pressBack()
  await expect(app.top.locator('.full-video video')).toHaveCount(0)
  await app.top.locator('.producer .good-card').first().click()
  await app.arrive(/goods-details$/)
  await app.pressBack()
  await app.arrive(`${folder}/details`)
  await app.pressBack()
  await expect(button(app, '2项筛选')).toBeVisible()

  // Another kind of source starts without these filters.
  await app.top.getByRole('tab', { name: '煤厂' }).click()
  await expect(button(app, '生产状态')).toBeVisible()
  await expect(button(app, '主要经营')).toBeVisible()
})

test('the yards of a park can be filtered by name and by what they sell', async ({ app }) => {
  await app.open(`${folder}/index`)
  await app.top.getByRole('tab', { name: '园区' }).click()
  await app.settle()
  await app.injectFault({ path: '/tradeDictionary/get_one_tradeDictionary', refuse: '系统繁忙', times: 8 })
  await cards(app).first().click()
  await app.arrive(`${folder}/park-detail`)
  const yards = cards(app)
  await expect.poll(() => yards.count()).toBeGreaterThanOrEqual(10)
  const name = (await yards.first().getByRole('button').textContent())!.trim()
  await app.top.getByRole('searchbox').fill(name)
  await button(app, '搜索').click()
  await expect(yards).toHaveCount(1)

  await button(app, '筛选').click()
  await button(app, '重新加载').click()
  const blocks = app.page.getByRole('region', { name: '经营块型' })
  const sold = (await yards.getByText('经营块型:').textContent())!.replace('经营块型:', '').split(',')
  await blocks.getByRole('button', { name: sold[0], exact: true }).click()
  await button(app, '查看').click()
  await app.settle() // a tap on the row from before the reload would be lost
  await expect(yards).toHaveCount(1)
  await yards.getByRole('button').click()
  await app.arrive('pages/location/location')
  await app.pressBack()
  await yards.getByText('热值范围').click()
  await expect(app.top.getByText(name)).toBeVisible()
  await app.arrive(`${folder}/details`)
})

test('a station shows the destinations of its trains and their fees, and can be shared', async ({ app }) => {
  app.allow(/registered handler/) // the browser has none of the map apps
  const station = (await app.records('stations'))[0]
  await app.open(`${folder}/station-detail?coaltype=${encodeURIComponent('集运站')}&id=${station.id}&search=false`)
  const [flow] = JSON.parse(station.flow_direction_json)
  await expect(app.top.getByRole('row', { name: flow.flow_direction })).toContainText(`${flow.subway_fee}元/吨${flow.railway_fee}元/吨`)

  await button(app, '分享').click()
  await app.page.getByText('分享给好友').click()
  await expect(app.page.getByText(station.station_name).last()).toBeVisible()
  await app.page.getByRole('button', { name: '成功', exact: true }).click()
  await expect(app.page.getByRole('alert')).toHaveText('分享成功')

  await button(app, /详细地址/).click()
  await button(app, '导航').click()
  const handedOver = app.page.waitForRequest(/^androidamap:/)
  await app.page.getByText('高德地图').click()
  expect((await handedOver).url()).toContain(`poiname=${encodeURIComponent(station.station_name)}&lat=${station.latitude}`)

  // This station has damaged data and no position.
  await app.page.route('**/get_platform_station_by_id?*', async (route) => {
    const response = await route.fetch()
    const { data, ...answer } = await response.json()
    await route.fulfill({ response, json: { ...answer, data: { ...data, latitude: null } } })
  })
  const damaged = (await app.records('stations')).find(({ flow_direction_json }) => !flow_direction_json.endsWith(']'))
  await app.open(`${folder}/station-detail?coaltype=${encodeURIComponent('集运站')}&id=${damaged.id}`)
  await expect(app.top.getByRole('heading', { name: '发运流向' }).locator('..')).toContainText('未知')
  await expect(button(app, /详细地址/)).toBeDisabled()
})

test('the web map leads to a coal source and back into the app', async ({ app }) => {
  await app.open('subPackages/mine-package/web-view-map/index')
  const map = app.top.frameLocator('iframe')
  await map.locator('path.leaflet-interactive').first().click({ force: true })
  const name = await map.locator('#card h2').textContent()
  await map.getByRole('button', { name: '查看详情' }).click()
  await expect(app.top.getByRole('heading', { name: name!, level: 1 })).toBeVisible()
  await app.pressBack()
  await map.getByRole('button', { name: '返回' }).click()
  await app.arrive('pages/index/index')
})
