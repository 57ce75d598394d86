import type { App } from './journey'
import { expect, test } from './journey'
import { fillIn, hand } from './papers'

const folder = 'subPackages/package-two/recruitment'
const button = (app: App, name: string) => app.top.getByRole('button', { name, exact: true })
const store = (app: App, name: string) => app.top.getByRole('region', { name, exact: true })
const message = (app: App) => app.page.getByRole('alert').last()
const isAt = (app: App, page: string) => app.arrive(`${folder}/${page}`)
const orderOf = async (app: App, owner: number) => (await app.records('onboarding orders')).find(one => one.owner_id === owner)
const keptForms = (app: App) => app.page.evaluate(() => Object.keys(localStorage).filter(key => /^(?:enterprise|individual|business)Data\w*$|^recruitmentId/.test(key)))

test('from a half filled form to an open store: sent back, corrected, approved and paid', async ({ app }) => {
  test.slow()
  await app.page.clock.install()
  const untilAskedAgain = () => app.page.clock.runFor(10_000) // where the order stands
  await app.signIn('13800000001')
  await app.open(`${folder}/recruitment`)
  await store(app, '个体工商户店').getByRole('button', { name: '立即入驻' }).click()
  await app.top.getByRole('radio', { name: '主营个人业务' }).click()
  await button(app, '确认').click()
  await isAt(app, 'register-individual-business')

  // The form waits for whoever leaves it.
  const name = app.top.getByPlaceholder('请输入企业（煤厂）名称')
  await name.fill('东胜祥瑞煤炭经销')
  await hand(app, '营业执照')
  await app.page.goBack()
  await app.page.getByRole('button', { name: '保留', exact: true }).click()
  await isAt(app, 'recruitment')
  await store(app, '个体工商户店').getByRole('button', { name: '立即入驻' }).click()
  await button(app, '确认').click()
  await expect(name).toHaveValue('东胜祥瑞煤炭经销')

  await fillIn(app, '个体工商户', ['营业执照'])
  await button(app, '下一步').click()
  await button(app, '同意并继续').click()
  await isAt(app, 'order')
  await expect(app.top.getByRole('radio').last()).toBeChecked()
  await app.top.getByRole('radio').first().click()
  await button(app, '提交').click()
  await isAt(app, 'detail')
  await expect(app.top.getByRole('status')).toContainText('等待审核')
  const { id, legal_person_id_card } = await orderOf(app, 1001)
  expect(legal_person_id_card).toMatch(/^\d/)
  expect(await app.page.evaluate(() => JSON.stringify(localStorage))).not.toContain(legal_person_id_card)
  await app.turn('hidden')
  await app.turn('visible')
  await app.settle()
  expect(await keptForms(app), 'the form that was sent').toEqual(['businessDataEdit'])

  // Back leads past the forms.
  await app.page.goBack()
  await isAt(app, 'recruitment')
  await store(app, '企业店').getByRole('button').click()
  await expect(message(app)).toHaveText('您已有进行中商家订单，请结束之后再发起立即入驻')
  await app.act('商家入驻', id, '退回修改', '执照过期')
  await app.page.reload()
  const correct = async () => {
    await store(app, '个体工商户店').getByRole('button', { name: '审核未通过' }).click()
    await expect(app.top.getByRole('status')).toContainText('执照过期')
    await button(app, '去修改').click()
  }
  await correct()
  await expect(name).toHaveValue('东胜祥瑞煤炭经销')
  await name.fill('东胜祥瑞煤场')
  await app.page.goBack()
  await app.page.getByRole('button', { name: '保留', exact: true }).click()
  await correct()
  await expect(name).toHaveValue('东胜祥瑞煤场')
  await button(app, '下一步').click()
  await button(app, '提交').click()
  await expect(app.top.getByRole('status')).toContainText('等待审核')
  expect(await orderOf(app, 1001)).toMatchObject({ id, name: '东胜祥瑞煤场', type: 2, main_business: '主营个人业务', examine_status: '待审核' })

  await app.act('商家入驻', id, '审核通过')
  await untilAskedAgain()
  await expect(app.top.getByRole('heading', { name: '个人付款信息' })).toBeVisible()
  await app.act('商家入驻', id, '确认收款')
  await untilAskedAgain()
  await expect(app.top.getByRole('status')).toContainText('恭喜您，入驻成功！')
  expect(await keptForms(app)).toEqual([])
  await app.open(`${folder}/store`)
  await expect(app.top.locator('.card')).toContainText('入驻成功')
})

test('another user of the phone finds no papers of the last one', async ({ app }) => {
  await app.signIn('13800000001')
  const form = `${folder}/register-enterprise?type=merchant`
  await app.open(form)
  const name = app.top.getByPlaceholder('请输入店铺名称')
  await name.fill('暖冬煤店')
  await app.page.goBack()
  await app.page.getByRole('button', { name: '保留', exact: true }).click()
  await app.arrive('pages/index/index') // the draft is sealed before the form goes
  await app.open(form)
  await expect(name).toHaveValue('暖冬煤店')
  await app.signIn('13800000002')
  await app.open(form)
  await expect(name).toHaveValue('')
})
