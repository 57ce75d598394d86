import type { App } from './journey'
import { expect, test } from './journey'

const feed = 'pages/previewVideo/infoVideo/video-list'
const card = (app: App) => app.top.locator('.video-card')

test('the feed keeps its filter and updates its counts after watching a video', async ({ app }) => {
  await app.signIn()
  const labels = await app.hold({ path: '/baseDictionary/get_one_baseDictionary' })
  await app.open(feed)
  await expect(app.top.getByRole('button', { name: '下一类' })).toBeDisabled()
  await labels.release()
  await app.top.getByRole('button', { name: '下一类' }).click()
  await expect(app.top.getByRole('tab', { name: '煤矿实拍' })).toHaveAttribute('aria-selected', 'true')
  await app.top.getByRole('tab', { name: '试烧' }).click()
  await expect(card(app).first()).toContainText('烧')
  await app.settle()
  const title = (await card(app).filter({ hasNot: app.page.locator('.liked') }).first().locator('b').textContent())!
  const watched = card(app).filter({ has: app.page.getByText(title, { exact: true }) })
  const views = async () => Number((await watched.locator('small').textContent())!.trim().split(/\s+/).at(-1))
  const before = await views()
  await watched.click()
  const player = app.top.frameLocator('iframe')
  await expect(player.getByRole('heading', { name: title, exact: true })).toBeVisible()
  const like = player.locator('section').filter({ hasText: title }).first().getByRole('button', { name: '点赞' })
  await like.click()
  await expect(like).toHaveAttribute('aria-pressed', 'true')
  await app.settle() // the view has been counted
  await player.getByRole('button', { name: '返回' }).click()
  await expect(app.top.getByRole('tab', { name: '试烧' })).toHaveAttribute('aria-selected', 'true')
  await expect.poll(views).toBeGreaterThan(before)

  await app.top.getByRole('button', { name: '喜欢' }).click()
  await expect(card(app).filter({ hasText: title }).first()).toBeVisible()
})

test('a single video can be liked and commented on; guests are asked to sign in', async ({ app }) => {
  await app.signIn()
  const address = 'pages/previewVideo/infoVideo/infoVideoOnce?id=8001'
  await app.open(address)
  await app.top.getByRole('button', { name: '点赞' }).click()
  await expect(app.top.getByRole('button', { name: '点赞' })).toHaveAttribute('aria-pressed', 'true')
  const comments = app.top.getByRole('button', { name: '评论' })
  const before = Number(await comments.textContent())
  await comments.click()
  await app.top.getByLabel('评论内容').fill('  ')
  await app.top.getByRole('button', { name: '发送' }).click()
  await expect(app.page.getByText('不能发送空白消息')).toBeVisible()
  await app.top.getByLabel('评论内容').fill('多少钱一吨？')
  await app.top.getByRole('button', { name: '发送' }).click()
  await expect(app.top.getByText(`${before + 1}条评论`)).toBeVisible()
  // The new number is shown even if the user leaves at once.
  await app.top.getByLabel('评论内容').fill('能发河北吗')
  await app.top.getByRole('button', { name: '发送' }).click()
  await expect(app.top.getByLabel('评论内容')).toHaveValue('')
  await app.top.getByRole('button', { name: '关闭' }).click()
  await expect(comments).toHaveText(String(before + 2))

  await app.page.evaluate(() => localStorage.clear())
  await app.open(address)
  await app.top.getByRole('button', { name: '点赞' }).click()
  await expect(app.page.getByText('本机号码一键登录').first()).toBeVisible()
})
