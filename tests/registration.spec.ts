import type { App } from './journey'
import { expect, test } from './journey'
import { fillIn } from './papers'

const folder = 'subPackages/mine-package/register'
const button = (app: App, name: string) => app.top.getByRole('button', { name, exact: true })
const companiesOf = async (app: App, owner: number) => (await app.records('companies')).filter(one => one.owner_id === owner)

async function submit(app: App, name = '注册') {
  await button(app, name).click()
  await button(app, '同意并继续').click()
}

/** From the goods to the chooser: whoever has no company can't order. */
async function wantToBuy(app: App, mode: '一票' | '两票') {
  const { id } = (await app.records('goods')).find(one => one.goods_state && one.produce_status === '正常生产' && !one.business_model && one.product_type === '块煤' && one.settlement_mode === mode)
  await app.open(`subPackages/mine-package/goods-details/goods-details?id=${id}`)
  await button(app, '立即下单').click()
  await button(app, '创建企业(煤厂)').click()
  await expect(app.top).toHaveAttribute('data-route', `${folder}/register`)
}

for (const { kind, card, mode, business } of [
  { kind: '个人', card: '个人店', mode: '一票', business: '主营个人业务' },
  { kind: '个体工商户', card: '个体工商户店', mode: '两票', business: '主营企业业务' },
  { kind: '企业', card: '企业店', mode: '两票', business: '主营企业业务' },
] as const) {
  test(`an order waits at the goods until ${kind} is registered`, async ({ app }) => {
    await app.signIn('13800000001')
    await wantToBuy(app, mode)
    await app.top.getByRole('region', { name: card, exact: true }).getByRole('button', { name: '立即注册' }).click()
    if (kind === '个体工商户') {
      await app.top.getByRole('radio', { name: business }).click()
      await button(app, '确认').click()
    }
    await fillIn(app, kind)
    await submit(app)

    await expect(app.top).toHaveAttribute('data-route', 'subPackages/mine-package/goods-details/goods-details')
    const [company, ...others] = await companiesOf(app, 1001)
    expect(others).toEqual([])
    expect(company).toMatchObject({ self_support: kind, main_business: business, source: '' })
    await button(app, '立即下单').click()
    await expect(app.top.getByRole('dialog', { name: '选择规格和数量' })).toBeVisible()
  })
}
