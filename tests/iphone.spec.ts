import { fileURLToPath } from 'node:url'
import { expect, test } from './iphone'

// One after the other, in one window.
test.describe.configure({ mode: 'default', timeout: 120_000 })

const picture = fileURLToPath(new URL('../public/static/apple-touch-icon.png', import.meta.url))

test('an iPhone opens goods from the search and goes back', async ({ iphone }) => {
  await iphone.open('pages/index/index')
  await iphone.tap('搜索')
  await iphone.arrive('subPackages/mine-package/search/search')
  await iphone.type('.page-layer:not([inert]) input', '大卡')
  await iphone.tap('搜索')
  await iphone.arrive('subPackages/mine-package/search/search-result')

  // A list loads more rows only when its end comes into view.
  const count = () => iphone.run('return top.querySelectorAll(".good-card").length')
  await iphone.until('return top.querySelector(".good-card")')
  const first = await count()
  await iphone.until('const page = top.querySelector(".page-scroller"); page.scrollTo(0, page.scrollHeight); return top.querySelectorAll(".good-card").length > arguments[0]', first)

  await iphone.tap('.good-card')
  await iphone.arrive('subPackages/mine-package/goods-details/goods-details')
  await iphone.pressBack()
  await iphone.arrive('subPackages/mine-package/search/search-result')
  expect(await count()).toBeGreaterThan(first)
  await iphone.pressBack()
  await iphone.arrive('pages/index/index')
  await iphone.pressBack()
  await iphone.until('return location.pathname === "/closed.html"')
})

test('an iPhone sends a form with a picture', async ({ iphone }) => {
  await iphone.open('pages/fabu/fabu')
  await iphone.type('[placeholder^="输入关键字"]', '神木精煤现货')
  await iphone.tap('供煤')
  await iphone.type('[placeholder="请输入联系人"]', '周启明')
  await iphone.type('[placeholder="请输入电话号"]', '13800000003')
  await iphone.type('[aria-label="内容"]', '库存800吨，随时装车。')
  await iphone.tap('添加图片或视频')
  await iphone.tap('照片')
  // The phone's file chooser can't be operated from here, so the path is typed into the field instead.
  await iphone.run('HTMLInputElement.prototype.click = () => {}')
  await iphone.tap('从相册选择')
  await iphone.type('[type="file"]', picture)
  await iphone.until('return top.querySelector("img")?.naturalWidth')
  await iphone.tap('发布')
  await iphone.tap('确定')
  await iphone.until('return document.body.innerText.includes("发布成功，请等待审核")')
  const posts = await iphone.control('records/posts')
  expect(posts.filter((post: { title: string }) => post.title === '神木精煤现货')).toEqual([expect.objectContaining({ content: '库存800吨，随时装车。', pictures: [expect.stringMatching(/\.png$/)] })])
})
