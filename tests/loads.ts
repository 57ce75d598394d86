import type { App } from './journey'
import { expect } from './journey'

/** Forms for freight, filled in up to the button that publishes them. */

export const place = (remark: string, latitude: number) => ({
  name: remark,
  address: '煤炭物流园8号',
  remark,
  userName: '郝建军',
  userPhone: '15400002222',
  region: '陕西省榆林市榆阳区',
  province: '陕西省',
  city: '榆林市',
  district: '榆阳区',
  latitude,
  longitude: 109.7,
})

const cargo = { goods_name: '水洗块煤', load_price: '', unload_price: '' }

/** The cargo details of a load that is offered on the carriers' platform. */
export const load = { ...cargo, settlement_type: '按最小', trade_type: '货主自派', preLoadMax: '33', private_source_flag: false }

const state = {
  loadAddressInfo: place('榆阳煤台', 38.2),
  unloadAddressInfo: place('神木电厂', 38.8),
  transport_price: '86',
  cargoInfoData: { ...cargo, settlement_type: '转账打卡', settlement_time: '24小时以内', allowable_loss: 100, load_unload: '一天' },
  require_vehicle_num: 10,
}

/** Opens the form with a draft that has these changes. */
export async function openFindCar(app: App, changes: object = {}, settlementMode = 2) {
  await app.store({ packageFourFindCarDraft: { settlementMode, state: { ...state, ...changes } } })
  await app.open('subPackages/package-four/find-car/index')
}

/** Fills in the form for a load, which is open already. */
export async function fillInLoad(app: App) {
  const button = (name: string) => app.page.getByRole('button', { name, exact: true })
  const field = (name: string) => app.top.locator('.form-row', { hasText: name })
  const choose = async (name: string) => {
    await field(name).getByRole('button').click()
    await button('确定').or(button('确认')).last().click()
  }

  await field('货物名称').getByRole('button').click()
  await app.page.getByPlaceholder('添加的货物名称').fill('长焰煤块')
  await button('确定').click()
  await choose('货物类型')
  await field('运价').getByRole('textbox').fill('188.5')
  await choose('车型')
  await field('预装最大吨数').getByRole('textbox').fill('33')
  const place = async (side: string, choose: () => Promise<void>) => {
    await field(`${side}地`).getByRole('button').click()
    const sheet = app.page.getByRole('dialog', { name: `选择${side}地` })
    await sheet.getByRole('button', { name: '请选择地址' }).click()
    await choose()
    await button('确认').last().click()
    await expect(app.top.getByText('预装最大吨数')).toBeVisible() // the map has gone
    await sheet.getByPlaceholder('请输入地址备注').fill(`${side}磅房`)
    return sheet
  }
  const shipment = await place('发货', () => app.top.getByRole('listitem').first().click())
  await shipment.getByRole('button', { name: '确认' }).click() // the user who publishes the load is the contact there
  const receipt = await place('收货', async () => {
    await app.top.getByRole('searchbox').fill('准格尔旗')
    await app.top.getByRole('searchbox').press('Enter')
    await app.top.getByRole('listitem').filter({ hasText: '准格尔旗' }).first().click()
  })
  await receipt.getByPlaceholder('请输入地址备注').press('Enter')
  await expect(receipt.getByPlaceholder('请输入收货人')).toBeFocused()
  await receipt.getByPlaceholder('请输入收货人').fill('周启明')
  await receipt.getByPlaceholder('请输入联系电话').fill('13800000003')
  await receipt.getByRole('button', { name: '确认' }).click()
  await button('否').click()
}
