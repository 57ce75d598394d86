import type { App } from './journey'
import { expect, test } from './journey'
import { login, signInByPhone } from './login'

const findCar = 'subPackages/package-four/find-car/index'
const price = (app: App) => app.top.getByRole('textbox', { name: '元/吨' })
const expectEmptyForm = (app: App) => expect(app.page.getByText('运费是否需要平台开票结算')).toBeVisible()
const openAbove = (app: App, path: string) => app.page.evaluate(path => window.kalvoraPhone!.push({ type: 'click', payload: { path } }), path)

test('a form is kept after the session expires and the app closes, for its own user only', async ({ app }) => {
  test.slow()
  await app.signIn()
  await app.open(findCar)
  await app.page.getByRole('button', { name: '确认选择' }).click()
  await price(app).fill('86')
  await app.act('用户', 1003, '登录过期')
  await openAbove(app, 'subPackages/mine-package/shipping-address/shipping-address')
  await app.arrive(login)
  await app.pressBack()
  await app.arrive('subPackages/mine-package/shipping-address/shipping-address')
  await app.pressBack()
  await price(app).fill('86.5') // while nobody is signed in
  await app.settle()

  await app.open(findCar) // the phone has closed the app meanwhile
  await expectEmptyForm(app)
  await openAbove(app, login)
  await signInByPhone(app, '13800000003')
  await app.arrive(findCar)
  await expect(price(app)).toHaveValue('86.5')

  await app.act('用户', 1003, '登录过期')
  await openAbove(app, 'subPackages/mine-package/shipping-address/shipping-address')
  await signInByPhone(app, '13800000002')
  await app.open(findCar)
  await expectEmptyForm(app)
})

test('a truck request saved by an earlier version of the app is restored and encrypted', async ({ app }) => {
  const region = { province: '陕西省', city: '榆林市', district: '榆阳区' }
  await app.signIn()
  await app.store({
    unload1: { type: '装货', region: '陕西省榆林市榆阳区', addressDetail: '物流园8号', nameValue: '郝建军', phoneValue: '15400002222', regionObj: region },
    cargoInformation: { formData: { goods_name: '块煤', require_vehicle_num: 3, load_price: '', unload_price: '' }, allowable_loss: '100', load_unload: null, hsrIndex: 1 },
    transport_price_type: '可议价',
    transport_price: '90',
  })
  await app.open('subPackages/mine-package/lookfor-car/index')
  await expect(app.top.getByRole('button', { name: '块煤/3车' })).toBeVisible()
  await expect(app.top.getByRole('textbox', { name: '可议价' })).toHaveValue('90')
  expect(await app.page.evaluate(() => JSON.stringify(localStorage))).not.toContain('郝建军')
  await app.top.getByRole('button', { name: /物流园8号/ }).click()
  await expect(app.top.getByRole('textbox', { name: '发货人' })).toHaveValue('郝建军')
})
