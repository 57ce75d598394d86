import { expect, test } from './journey'

const sample = 'parts/app/parts/Notices'

test('each way to close a dialog returns its own answer', async ({ app }) => {
  await app.open(sample)
  const dialog = app.page.getByRole('dialog')
  const answers = app.top.getByLabel('回答').getByRole('listitem')
  const ask = () => app.top.getByRole('button', { name: '提问', exact: true }).click()

  await ask()
  await dialog.getByRole('button', { name: '确定' }).click()
  await ask()
  await dialog.getByRole('button', { name: '取消' }).click()
  await ask()
  await expect(dialog).toBeVisible()
  await app.page.mouse.click(20, 600)
  await ask()
  await expect(dialog).toBeVisible()
  await app.pressBack()
  await expect(answers).toHaveText(['yes', 'no', 'closed', 'closed'])

  await app.top.getByRole('button', { name: '连问两次' }).click()
  await dialog.getByRole('button', { name: '确定' }).click()
  await dialog.getByRole('button', { name: '不保留' }).click()
  await app.top.getByRole('button', { name: '选择', exact: true }).click()
  await app.page.getByRole('button', { name: '复制号码' }).click()
  await app.top.getByRole('button', { name: '选择', exact: true }).click()
  await app.page.getByRole('button', { name: '取消' }).click()
  await expect(answers).toHaveText(['yes', 'no', 'closed', 'closed', 'yes', 'no', '复制号码', '未选择'])
})

test('a dialog and a loading mask close with their page', async ({ app }) => {
  await app.open('parts')
  const enter = () => app.top.getByRole('button', { name: /^Notices/ }).click()
  const dialog = app.page.getByRole('dialog')

  await enter()
  await app.top.getByRole('button', { name: '提问后离开' }).click()
  await expect(dialog).toBeVisible()
  await app.arrive('parts')
  await expect(dialog).toBeHidden()

  await enter()
  await app.top.getByRole('button', { name: '两层加载' }).click()
  const mask = app.page.getByRole('status')
  await expect(mask).toHaveText('计算总价')
  const { x, y } = (await app.top.getByRole('button', { name: '提问', exact: true }).boundingBox())!
  await app.page.mouse.click(x + 20, y + 20)
  await expect(dialog).toBeHidden()
  await app.pressBack()
  await expect(mask).toBeHidden()
  await enter() // the page can be tapped again
  await app.arrive(sample)
})

test('a back press closes the sheet that opened last, and the page only after all sheets', async ({ app }) => {
  await app.open('parts')
  await app.top.getByRole('button', { name: /^BottomSheet/ }).click()
  await app.top.getByRole('button', { name: '60% 高' }).dblclick() // the second tap hits the overlay
  await app.top.getByText('第 3 号煤矿').click()
  const [first, second] = ['选择煤矿', '上面再开一层'].map(name => app.top.getByRole('dialog', { name }))
  await expect(second!).toBeVisible()
  await app.pressBack()
  await expect(second!).toBeHidden()
  await expect(first!).toBeVisible()
  await app.pressBack()
  await expect(first!).toBeHidden()
  await app.arrive('parts/blocks/sheets/BottomSheet')
  await app.pressBack()
  await app.arrive('parts')
})
