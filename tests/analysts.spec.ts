import type { App } from './journey'
import { expect, test } from './journey'

const home = 'subPackages/package-two/analyst/analyst'
const button = (app: App, name: string | RegExp) => app.top.getByRole('button', { name, exact: true })
const article = (app: App) => app.top.getByRole('article').first()

test('an article\'s likes and collections show on every page, and a like can be undone', async ({ app }) => {
  await app.signIn()
  await app.open(home)
  const like = () => article(app).getByRole('button', { name: '点赞' })
  const before = Number(await like().textContent())
  await like().click()
  await expect(like()).toHaveText(String(before + 1))
  await expect(like()).toHaveAttribute('aria-pressed', 'true')

  await article(app).getByRole('heading').click()
  await expect(button(app, '点赞')).toHaveAttribute('aria-pressed', 'true')
  await button(app, '点赞').click()
  await button(app, '收藏').click()
  await expect(button(app, '收藏')).toHaveAttribute('aria-pressed', 'true')
  await button(app, '关注').click()
  await expect(button(app, '已关注')).toBeVisible()
  await app.pressBack()
  await expect(like()).toHaveText(String(before))
  await expect(article(app).getByRole('button', { name: '收藏' })).toHaveAttribute('aria-pressed', 'true')

  await article(app).getByRole('button').first().click() // its author
  await app.arrive('subPackages/package-two/analyst/user')
  await like().click()
  await expect(like()).toHaveAttribute('aria-pressed', 'true')
  await app.pressBack()
  await app.arrive(home)
  await expect(like()).toHaveText(String(before + 1))
  await like().click()
  await expect(like()).toHaveText(String(before))

  // A refused like changes nothing, and the user sees the reason.
  await app.injectFault({ path: '/analyst_article/get_thumbs_analyst_article', refuse: '操作太频繁' })
  await like().click()
  await expect(app.page.getByText('操作太频繁')).toBeVisible()
  await expect(like()).toHaveText(String(before))
})

test('scripts pasted into an article are removed, and guests are asked to sign in', async ({ app }) => {
  await app.signIn()
  await app.open(home)
  const pasted = (await app.records('analyst articles')).find(one => one.rich_text.includes('<script>'))
  await app.open(`subPackages/package-two/analyst/detail?id=${pasted.id}`)
  await expect(app.top.getByText('转载内容仅供参考')).toBeVisible()
  expect(await app.top.locator('article').innerHTML()).not.toMatch(/<script|onclick|position/)

  await app.page.evaluate(() => localStorage.clear())
  await app.open(`subPackages/package-two/analyst/detail?id=${pasted.id}`)
  const article = app.top.locator('article')
  await article.click() // nothing may cover it, or guests couldn't scroll it
  await app.page.getByRole('dialog').getByRole('checkbox').check()
  const logIn = app.page.getByRole('button', { name: '本机号码一键登录' })
  await app.injectFault({ path: '/buyer_user/get_buyer_user_login', refuse: '一键登录失败' })
  await logIn.click()
  await expect(app.page.getByRole('alert')).toHaveText('一键登录失败')
  await logIn.click() // the one-click login is still open
  await expect(logIn).toBeHidden()
})
