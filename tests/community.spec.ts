import { Buffer } from 'node:buffer'
import type { Locator } from '@playwright/test'
import type { App } from './journey'
import { expect, test } from './journey'

const tab = 'pages/look-for/look-for'
const publishPage = 'pages/fabu/fabu'

const button = (app: App, name: string | RegExp) => app.top.getByRole('button', { name, exact: true })
const choose = (app: App, name: string) => app.top.getByRole('tab', { name, exact: true }).click()
/** The posts of the feed, without the user's own rejected ones above them. */
const posts = (app: App) => app.top.getByRole('article').filter({ hasNotText: '审核失败' })
const approvedPosts = async (app: App) => (await app.records('posts')).filter(post => post.ai_audit === '通过' && post.user_id !== 1003)

const dot = Buffer.from('iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg==', 'base64')
const pictures = (count: number) => Array.from({ length: count }, (_, i) => ({ name: `${i}.png`, mimeType: 'image/png', buffer: Buffer.concat([dot, Buffer.from([i])]) }))

async function addMedia(app: App, kind: '照片' | '视频', files: Parameters<Locator['setInputFiles']>[0]) {
  await button(app, '添加图片或视频').click()
  await app.page.getByText(kind, { exact: true }).click()
  const chooser = app.page.waitForEvent('filechooser')
  await app.page.getByText('从相册选择', { exact: true }).click()
  await (await chooser).setFiles(files)
}

async function write(app: App, title: string) {
  await app.top.getByLabel('标题').fill(title)
  await button(app, '供煤').click()
  await app.top.getByLabel('联系人').fill('周启明')
  await app.top.getByLabel('联系方式').fill('13800000003')
  await app.top.getByLabel('内容').fill('热值5800大卡，硫0.4%，库存800吨，随时装车。')
}

async function confirm(app: App, name = '发布') {
  await button(app, name).last().click()
  await app.page.getByRole('dialog').getByRole('button').last().click()
  await expect(app.page.getByText('发布成功，请等待审核')).toBeVisible()
}

test('a reader finds posts by label and place, and collects one', async ({ app }) => {
  await app.signIn()
  await app.open(tab)
  await choose(app, '求煤')
  await expect(posts(app).first()).toBeVisible()
  const wanted = (await approvedPosts(app)).filter(post => post.article_type === '求煤').map(post => post.title)
  expect(wanted).toContain((await posts(app).first().getByRole('heading').textContent())!.trim())

  const search = app.top.getByRole('searchbox')
  await search.fill('保定')
  await search.press('Enter')
  await expect(posts(app).first()).toContainText('保定')
  // Not innerText: cards outside the screen aren't rendered.
  for (const text of await posts(app).allTextContents())
    expect(text).toContain('保定')

  const collect = posts(app).first().getByRole('button', { name: /收藏/ })
  await expect(collect).toHaveAttribute('aria-pressed', 'false')
  const refusal = await app.hold({ path: '/give_a_like/add_give_a_like_post', refuse: '操作太频繁' })
  await collect.click()
  await expect(collect, 'the tap shows its effect before the response').toHaveAttribute('aria-pressed', 'true')
  await refusal.release()
  await expect(app.page.getByText('操作太频繁')).toBeVisible()
  await expect(collect).toHaveAttribute('aria-pressed', 'false')
  await app.page.waitForTimeout(500) // taps in quick succession count once
  await collect.click()
  await expect(collect).toHaveAttribute('aria-pressed', 'true')

  // The other feed starts without the search, and shows only posts of people whom the user follows.
  await choose(app, '关注')
  await expect(search).toHaveValue('')
  const followed = (await app.records('follows')).filter(one => one.user_id === 1003).map(one => one.attention_user_id)
  const names = (await app.records('users')).filter(one => followed.includes(one.id)).map(one => one.name)
  await expect(posts(app).first()).toBeVisible()
  for (const name of await posts(app).locator('b').allTextContents())
    expect(names).toContain(name)
})

test('a long feed shows new posts when the user returns to the app', async ({ app }) => {
  await app.signIn()
  await app.open(tab)
  await expect(posts(app).first()).toBeVisible()
  while (await posts(app).count() <= 50) {
    await app.scrollToEnd()
    await app.settle()
  }
  await app.top.locator('.page-scroller').evaluate(page => page.scrollTo(0, 0))
  await app.setVisibility('hidden')
  const newest = (await approvedPosts(app)).at(-1)
  await app.act('社区内容', newest.id, '置顶')
  await app.setVisibility('visible')
  await expect(posts(app).first()).toContainText(newest.title)
})

test('a successful follow isn\'t reported as a failure when its count fails to load', async ({ app }) => {
  await app.signIn()
  await app.open('pages/look-for-user/look-for-user?userId=1013&user_company_id=2013')
  await app.settle()
  await app.injectFault({ path: '/focus_on/get_focus_on', status: 429 })
  const counted = app.page.waitForResponse('**/get_focus_on')
  await button(app, '关注').click()
  await counted
  await app.settle()
  expect(await app.page.getByRole('alert').allTextContents()).toEqual([]) // without waiting, since a message disappears by itself
  await expect(button(app, '已关注')).toBeVisible()
})

test('a reader follows and calls an author; a refused follow is undone', async ({ app }) => {
  await app.signIn()
  const followed = (await app.records('follows')).filter(one => one.user_id === 1003).map(one => one.attention_user_id)
  const post = (await approvedPosts(app)).find(one => one.contacts_phone && !followed.includes(one.user_id))
  await app.open(`pages/look-for-details/look-for-details?id=${post.id}&userId=${post.user_id}`)
  const refusal = await app.hold({ path: '/focus_on/add_focus_on', refuse: '对方暂时不能关注' })
  await button(app, '关注').click()
  await expect(button(app, '已关注')).toBeVisible()
  await refusal.release()
  await expect(app.page.getByText('对方暂时不能关注')).toBeVisible()
  await expect(async () => { // a tap right after the first one counts as a double tap
    await button(app, '关注').click({ timeout: 1000 })
    await expect(button(app, '已关注')).toBeVisible({ timeout: 500 })
  }).toPass()
  await expect(button(app, '已关注')).toBeVisible()
  await button(app, '拨打电话').click()

  await app.top.getByRole('article').getByRole('button').first().click()
  await expect(app.top.getByText('TA的详情')).toBeVisible()
  await expect(button(app, '已关注')).toBeVisible()
  await app.top.getByRole('article').first().click()
  await app.arrive('pages/look-for-details/look-for-details')
  await button(app, '已关注').click()
  await expect(button(app, '关注')).toBeVisible()
  await app.settle()
  await app.pressBack()
  await expect(button(app, '关注'), 'unfollowed on the page above').toBeVisible()
  const collect = app.top.getByRole('article').first().getByRole('button', { name: /收藏/ })
  const before = await collect.getAttribute('aria-pressed')
  const refusals = await Promise.all(['add', 'cancel'].map(word => app.hold({ path: `/give_a_like/${word}_give_a_like_post`, refuse: '操作太频繁' })))
  await collect.click()
  await expect(collect).not.toHaveAttribute('aria-pressed', before!)
  await Promise.all(refusals.map(refusal => refusal.release()))
  await expect(collect).toHaveAttribute('aria-pressed', before!)
})

test('a post with nine pictures is kept as a draft, published, rejected and published again', async ({ app }) => {
  test.slow()
  await app.signIn()
  await app.open(tab)
  await button(app, '发布').click()
  await write(app, '东胜四九块现货')
  await addMedia(app, '照片', pictures(9))
  await expect(button(app, '查看图片')).toHaveCount(9)
  await expect(button(app, '添加图片或视频')).toBeHidden()
  await app.settle()
  const keep = app.page.getByRole('button', { name: '保留', exact: true })
  await app.pressBack()
  await expect(keep).toBeVisible()
  await app.pressBack() // closes only the dialog
  await expect(keep).toBeHidden()
  await app.pressBack()
  await keep.click()

  await button(app, '发布').click()
  await expect(app.top.getByLabel('标题')).toHaveValue('东胜四九块现货')
  await expect(button(app, '查看图片')).toHaveCount(9)
  await app.setVisibility('hidden') // the form stays filled in while the user is in another app
  await app.setVisibility('visible')
  await confirm(app)
  await expect(app.top.getByRole('tab', { name: '精选' })).toBeVisible()
  const written = (await app.records('posts')).find(post => post.title === '东胜四九块现货')
  expect(written.pictures).toHaveLength(9)
  await button(app, '发布').click()
  await app.settle()
  await expect(app.top.getByLabel('标题'), 'publishing deletes the draft').toHaveValue('')
  await app.pressBack()

  await button(app, '我的主页').click()
  await choose(app, '发布')
  const own = app.top.getByRole('article').filter({ hasText: '东胜四九块现货' })
  await expect(own).toContainText('审核中')
  await app.act('社区内容', written.id, '不通过', '请写明煤的产地')
  await app.pressBack()
  await app.top.getByRole('article').filter({ hasText: '请写明煤的产地' }).click()
  await expect(button(app, '重新发布')).toBeVisible()
  await app.top.getByLabel('标题').fill('东胜四九块现货，产地塔拉壕')
  await confirm(app, '重新发布')
  await app.act('社区内容', written.id, '通过')

  await app.signIn('13800000002')
  await app.open(tab)
  await expect(app.top.getByRole('article').filter({ hasText: '产地塔拉壕' })).toBeVisible()
})

test('a video is published once although the response got lost', async ({ app }) => {
  await app.signIn()
  await app.injectFault({ path: '/baseDictionary/get_one_baseDictionary', status: 503 })
  await app.open(publishPage)
  await button(app, '加载失败，点击重试').click()
  await write(app, '六零块试烧视频')
  await addMedia(app, '视频', 'sample-portal/clips/fire.mp4')
  await expect(button(app, '删除视频')).toBeVisible()

  // On a low screen the form scrolls to the field with the error, although the message doesn't contain the field's label.
  const phone = app.top.getByLabel('联系方式')
  await phone.fill('138')
  const { width, height } = app.page.viewportSize()!
  await app.page.setViewportSize({ width, height: 480 })
  await button(app, '发布').last().click()
  await expect(app.page.getByText('手机号格式错误')).toBeVisible()
  await expect(phone).toBeInViewport({ ratio: 1 })
  await app.page.setViewportSize({ width, height })
  await phone.fill('13800000003')

  await app.injectFault({ path: '/post/add_post', lose: true })
  await confirm(app)
  const written = (await app.records('posts')).filter(post => post.title === '六零块试烧视频')
  expect(written).toMatchObject([{ video: expect.stringContaining('/'), pictures: [] }])
})

test('a user without a company creates one, and can then collect and write posts', async ({ app }) => {
  await app.signIn('13800000001')
  await app.open(tab)
  await posts(app).first().getByRole('heading').click() // a tap on its pictures would open these
  await button(app, '收藏').click()
  const sheet = app.page.getByRole('dialog', { name: '企业（煤厂）基础信息' })
  await sheet.getByPlaceholder('请输入企业（煤厂）名称').fill('东胜小周煤炭店')
  await sheet.getByText('请选择实际经营地址').click()
  await app.page.getByRole('dialog', { name: '选择地区' }).getByRole('button', { name: '确定' }).click()
  await sheet.getByPlaceholder('请输入详细经营地址').fill('煤炭物流园8号')
  // The company is created, but switching to it fails: the next tap creates no second one, and saves the corrections.
  await app.injectFault({ path: '/buyer_company/switch_buyer_company', refuse: '系统繁忙' })
  await sheet.getByRole('button', { name: '确认创建' }).click()
  await app.page.getByRole('button', { name: '同意并继续' }).click()
  await expect(app.page.getByText('系统繁忙')).toBeVisible()
  await sheet.getByRole('button', { name: '企业', exact: true }).click()
  await sheet.getByPlaceholder('请输入企业（煤厂）名称').fill('东胜老周煤炭店')
  await app.injectFault({ path: '/buyer_company/switch_buyer_company', lose: true })
  await sheet.getByRole('button', { name: '确认创建' }).click()
  await expect(sheet).toBeHidden()
  expect((await app.records('companies')).filter(({ owner_id }) => owner_id === 1001)).toMatchObject([{ company_name: '东胜老周煤炭店', main_business: '主营企业业务' }])

  await button(app, '收藏').click()
  await expect(button(app, '收藏')).toHaveAttribute('aria-pressed', 'true')
  await app.pressBack()
  await button(app, '发布').click()
  await expect(app.top.getByLabel('标题')).toBeVisible()
})

test('a complaint reaches the platform', async ({ app }) => {
  await app.signIn()
  const [post] = await approvedPosts(app)
  await app.open(`pages/look-for-details/look-for-details?id=${post.id}&userId=${post.user_id}`)
  await button(app, '投诉反馈').click()
  await button(app, '提交').click()
  await expect(app.page.getByText('请输入反馈内容').last()).toBeVisible()
  await app.top.getByPlaceholder('请输入反馈内容').fill('价格不实')
  await button(app, '提交').dblclick()
  await expect(app.page.getByText('反馈成功')).toBeVisible()
  expect(await app.records('post complaints')).toMatchObject([{ post_id: post.id, feedback_content: '价格不实' }])
})

test('an unfollowed user stays in the list, and a fan is followed back', async ({ app }) => {
  await app.signIn()
  const follows = async () => (await app.records('follows')).filter(one => one.user_id === 1003).map(one => one.attention_user_id)
  const before = await follows()
  const fan = (await app.records('follows')).find(one => one.attention_user_id === 1003 && !before.includes(one.user_id)).user_id
  const { name } = (await app.records('users')).find(one => one.id === fan)
  const rowOf = (text: string) => app.top.getByRole('listitem').filter({ hasText: text })

  await app.open('pages/look-for/lookfor-fans?tab=关注&user_company_id=2003')
  await expect(app.top.getByText(`我的关注（${before.length}人）`)).toBeVisible()
  const first = app.top.getByRole('listitem').first()
  await first.getByRole('button', { name: '取消' }).click()
  await first.getByRole('button', { name: '关注', exact: true }).click()
  await expect(first.getByRole('button', { name: '取消' })).toBeVisible()

  await choose(app, '粉丝')
  await rowOf(name).getByRole('button', { name: '回关' }).click()
  await expect(rowOf(name).getByRole('button', { name: '相互关注' })).toBeVisible()
  await expect.poll(async () => (await follows()).toSorted()).toEqual([...before, fan].toSorted()) // the row changes before the response
})
