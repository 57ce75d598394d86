import { Buffer } from 'node:buffer'
import { readFileSync } from 'node:fs'
import { crc32, deflateSync } from 'node:zlib'
import type { Locator } from '@playwright/test'
import type { App } from './journey'
import { expect, test } from './journey'

interface Picture { name: string; mimeType: string; buffer: Buffer }

function chunk(type: string, data: Buffer): Buffer {
  const body = Buffer.concat([Buffer.from(type), data])
  const number = (value: number) => Buffer.from(value.toString(16).padStart(8, '0'), 'hex')
  return Buffer.concat([number(data.length), body, number(crc32(body))])
}

/** A grey picture with different bytes for each name. `weight` is the number of bytes added after its end, which are ignored. */
function picture(name: string, width = 160, height = 90, weight = 0): Picture {
  const head = Buffer.alloc(13)
  head.writeUInt32BE(width, 0)
  head.writeUInt32BE(height, 4)
  head[8] = 8
  const buffer = Buffer.concat([
    Buffer.from('89504e470d0a1a0a', 'hex'),
    chunk('IHDR', head),
    chunk('tEXt', Buffer.from(`Title\0${name}`)),
    chunk('IDAT', deflateSync(Buffer.alloc((width + 1) * height, 0x60).map((grey, i) => i % (width + 1) ? grey : 0))),
    chunk('IEND', Buffer.alloc(0)),
    Buffer.alloc(weight),
  ])
  return { name, mimeType: 'image/png', buffer }
}

const megabyte = 1024 * 1024

async function choose(app: App, way: string, files: Picture[]) {
  const chooser = app.page.waitForEvent('filechooser')
  await app.page.getByText(way, { exact: true }).click()
  await (await chooser).setFiles(files)
}

async function addTo(app: App, field: Locator, way: string, files: Picture[]) {
  await field.getByRole('button', { name: '添加图片' }).click()
  await choose(app, way, files)
}

/** Expects the field to hold the uploaded files of these pictures, in this order. */
async function expectStored(app: App, field: Locator, pictures: Picture[]) {
  const entries = field.getByRole('listitem')
  await expect(entries).toHaveCount(pictures.length)
  for (const [i, path] of (await entries.allInnerTexts()).entries()) {
    const answer = await app.page.request.get(`/sample/media/${path.trim()}`)
    expect((await answer.body()).equals(pictures[i]!.buffer), `place ${i + 1} holds ${pictures[i]!.name}`).toBe(true)
  }
}

test.beforeEach(({ app }) => app.signIn())

test('pictures keep their order, whichever upload ends first', async ({ app }) => {
  const held: (() => Promise<void>)[] = []
  await app.page.route('**/sample/media', route => void held.push(() => route.continue()))
  await app.open('parts/blocks/forms/bv-uni-upload/bv-uni-upload')
  const field = app.top.getByRole('region', { name: '合同文件' })
  const pictures = ['first', 'second', 'third', 'fourth'].map(name => picture(`${name}.png`))

  await addTo(app, field, '从相册选择', pictures)
  await expect(field.getByRole('progressbar')).toHaveCount(4)
  await expect(field.getByRole('listitem')).toHaveCount(0)
  await expect.poll(() => held.length).toBe(4)
  await held[2]!()
  await expect(field.getByRole('listitem')).toHaveCount(1)
  await Promise.all([held[3]!(), held[0]!()])
  await expect(field.getByRole('listitem')).toHaveCount(3)
  await held[1]!()
  await expectStored(app, field, pictures)

  await field.getByRole('button', { name: '删除图片' }).nth(1).click()
  await expectStored(app, field, pictures.filter((_, i) => i !== 1))
  await field.getByRole('button', { name: '查看图片' }).nth(2).click()
  await expect(app.page.getByRole('dialog', { name: '图片预览' })).toContainText('3 / 3')
})

test('an unsuitable picture is refused with a message, and the others stay', async ({ app }) => {
  await app.open('parts/blocks/forms/bv-uni-upload/bv-uni-upload')
  const contract = app.top.getByRole('region', { name: '合同文件' })
  const good = picture('good.png')
  await addTo(app, contract, '从相册选择', [picture('heavy.png', 160, 90, megabyte), good])
  await expect(app.page.getByRole('alert')).toHaveText('文件大小不能超过1MB')
  await expectStored(app, contract, [good])
  await addTo(app, contract, '从相册选择', [{ name: 'list.txt', mimeType: 'text/plain', buffer: Buffer.from('煤') }])
  await expect(app.page.getByRole('alert')).toHaveText('只能选择图片')
  const pages = Array.from({ length: 6 }, (_, i) => picture(`page${i}.png`))
  await addTo(app, contract, '从相册选择', pages)
  await expect(app.page.getByRole('alert')).toHaveText('最多选择4张图片，其余未添加')
  await expectStored(app, contract, [good, ...pages.slice(0, 4)])

  await app.open('parts/blocks/forms/media-upload-list/media-upload-list')
  const company = app.top.getByRole('region', { name: '企业图片' })
  await addTo(app, company, '从手机相册选择', [good])
  await expectStored(app, company, [good])
  await addTo(app, company, '从手机相册选择', [good, picture('narrow.png', 100, 60)])
  await expect(app.page.getByRole('alert')).toHaveText('图片比例应为16:9')
  await choose(app, '从手机相册选择', [picture('heavy.png', 160, 90, 5 * megabyte), good])
  await expect(app.page.getByRole('alert')).toHaveText('图片大小不能超过5M')
  const [left, right] = [picture('left.png'), picture('right.png')]
  await choose(app, '从手机相册选择', [left, right])
  await expectStored(app, company, [good, left, right])
})

test('a failed upload can be tried again and never counts as done', async ({ app }) => {
  const [left, right] = [picture('left.png'), picture('right.png')]
  await app.open('parts/blocks/forms/bv-uni-upload/bv-uni-upload')
  const contract = app.top.getByRole('region', { name: '合同文件' })
  await app.injectFault({ path: '/media', status: 503 })
  await addTo(app, contract, '拍摄', [left])
  await expect(app.page.getByRole('alert')).toHaveText('上传失败！')
  await addTo(app, contract, '从相册选择', [right])
  await expectStored(app, contract, [right])
  await contract.getByRole('button', { name: '重新上传图片' }).click()
  await expectStored(app, contract, [left, right])

  await app.open('parts/blocks/forms/media-upload-list/media-upload-list')
  const company = app.top.getByRole('region', { name: '企业图片' })
  await app.injectFault({ path: '/media', status: 503 })
  await addTo(app, company, '从手机相册选择', [left, right])
  await expect(app.page.getByRole('alert')).toHaveText('上传失败，请重试')
  await expectStored(app, company, [])
  await app.page.getByRole('button', { name: '重新上传', exact: true }).click()
  await expectStored(app, company, [left, right])
})

test('an uploaded video plays over the page, and a video among the banners stops them from turning', async ({ app }) => {
  const videoFile = (name: string) => ({ name, mimeType: 'video/mp4', buffer: readFileSync(`sample-portal/clips/${name}`) })
  await app.open('parts/blocks/forms/media-upload-list/media-upload-list')
  const company = app.top.getByRole('region', { name: '企业视频' })
  await company.getByRole('button', { name: '添加视频' }).click()
  await choose(app, '从手机相册选择', [videoFile('yard.mp4')])
  await expect(company.getByRole('button', { name: '查看视频' })).toHaveCount(2)
  await company.getByRole('button', { name: '查看视频' }).last().click()
  await expect(app.top.getByRole('button', { name: '暂停' })).toBeVisible()
  await app.pressBack()
  await expect(app.top.locator('video')).toHaveCount(0)

  await app.page.clock.install()
  await app.open('parts/blocks/media/media-swiper/media-swiper')
  const banners = app.top.getByLabel('视频横幅')
  const video = banners.locator('.pane:not(.aside) video')
  await banners.getByRole('button', { name: '播放' }).first().click()
  await expect(video).toHaveJSProperty('paused', false)
  await app.page.clock.runFor(2000) // longer than a banner stays
  expect(await banners.textContent()).toContain('1/3') // without retries, since the first banner would come round again

  const { x, y, width, height } = (await banners.boundingBox())!
  await app.page.mouse.move(x + width * 0.8, y + height / 2)
  await app.page.mouse.down()
  await app.page.mouse.move(x + width * 0.2, y + height / 2, { steps: 5 })
  await app.page.mouse.up()
  await expect(banners).toContainText('2/3')
  await expect(banners.locator('video').first()).toHaveJSProperty('paused', true)
  await expect(banners).toContainText('3/3')
})

test('the preview swipes, zooms, saves and closes', async ({ app }) => {
  await app.open('parts/blocks/forms/bv-uni-upload/bv-uni-upload')
  const origin = new URL(app.page.url()).origin
  const imgs = [1, 2, 3].map(number => `${origin}/sample/media/report/${number}.jpg`)
  await app.open(`subPackages/mine-package/previewImage/previewImage?current=${encodeURIComponent(imgs[2]!)}&imgs=${encodeURIComponent(JSON.stringify(imgs))}`)
  await expect(app.top).toContainText('3 / 3')
  const shown = app.top.locator('img.current')
  const width = async () => (await shown.boundingBox())!.width
  await expect(shown).toHaveAttribute('src', imgs[2]!)

  const fingers = await app.page.context().newCDPSession(app.page)
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', ...places: number[]) =>
    fingers.send('Input.dispatchTouchEvent', { type, touchPoints: places.map((x, id) => ({ x, y: 420, id })) })
  const swipe = async (from: number, to: number) => {
    await touch('touchStart', from)
    await touch('touchMove', (from + to) / 2)
    await touch('touchMove', to)
    await touch('touchEnd')
  }

  await touch('touchStart', 170, 220)
  await touch('touchMove', 120, 270)
  await touch('touchMove', 70, 320)
  await touch('touchEnd')
  await expect.poll(width).toBeGreaterThan(800)

  // A swipe beyond the edge of a zoomed picture shows the next one, unzoomed. The first one follows the last.
  await expect(async () => {
    await swipe(360, 10)
    await expect(app.top).toContainText('1 / 3', { timeout: 500 })
  }).toPass()
  await expect.poll(width).toBe(390)

  await touch('touchStart', 200)
  await expect(app.page.getByText('保存图片')).toBeVisible()
  await touch('touchEnd')
  const download = app.page.waitForEvent('download')
  await app.page.getByText('保存图片').click()
  expect((await download).suggestedFilename()).toBe('1.jpg')
  await expect(app.page.getByRole('alert')).toHaveText('已保存至相册')

  await app.page.touchscreen.tap(200, 420)
  await app.arrive('pages/index/index')
})
