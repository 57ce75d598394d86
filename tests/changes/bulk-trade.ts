import type { Change } from '../changes.spec'
import type { App } from '../journey'

const seller = '13800000004'
const page = (path: string) => (app: App) => app.open(`subPackages/package-four/${path}`)
const field = (app: App, label: string) => app.top.locator('.form-row').filter({ hasText: label })
const fill = (app: App, label: string, text: string) => field(app, label).getByRole('textbox').fill(text)
const count = (records: string, fits: (record: any) => unknown = () => true) => async (app: App) => (await app.records(records)).filter(fits).length

export async function requestContract(app: App) {
  await page('contract-management/create-contract-buyer?supplier_id=5001')(app)
  await field(app, '商品类型').getByRole('button').click()
  await app.page.getByRole('dialog').getByText('块煤').click()
  await app.page.getByRole('dialog').getByRole('button', { name: '确认' }).click()
  await fill(app, '采购数量', '120.5')
}

async function writePlan(app: App) {
  await page('delivery-plan/form/create?plan_id=3')(app)
  await fill(app, '计划发货吨数', '90.0')
}

async function fillWeights(app: App) {
  await fill(app, '毛重', '48.2')
  await fill(app, '皮重', '15.1')
  await fill(app, '净重', '33.10')
}
const isWeighed = (place: string) => (load: any) => ['gross', 'tare', 'amount'].map(part => load[`goods_${place}_${part}`]).join() === '48.2,15.1,33.1'

async function weigh(app: App) {
  await page('waybill-management/unload-goods-form?id=2159')(app)
  await fillWeights(app)
}

async function load(app: App) {
  await page('waybill-management/dispatch-goods-form?id=3')(app)
  await field(app, '车牌号').getByRole('button').click()
  for (const key of '蒙K12345')
    await app.page.getByRole('dialog').getByRole('button', { name: key, exact: true }).click()
  await app.page.getByRole('dialog').getByRole('button', { name: '完成' }).click()
  await fillWeights(app)
}

async function tickAll(app: App) {
  await page('settlement-management/seller-create?buyer_org_id=2003&seller_org_id=5001')(app)
  await app.top.getByRole('checkbox', { name: '全选' }).click()
}

export default [
  { name: 'a company requests a contract', open: requestContract, taps: ['确认并提交'], path: '/bulk_contract/add_bulk_contract', count: count('bulk contracts'), done: '提交成功' },
  { name: 'a contract is cancelled', phone: seller, open: page('contract-management/contract-management'), taps: ['取消', '确认'], path: '/bulk_contract/update_bulk_contract_status_cancel', count: count('bulk contracts', one => one.state === '已取消'), done: /合同已取消/ },
  { name: 'a delivery is planned', phone: seller, open: writePlan, taps: ['提交发货计划'], path: '/bulk_purchase_plan/add_bulk_purchase_plan', count: count('delivery plans'), done: '提交成功' },
  { name: 'a delivery plan is confirmed', open: page('delivery-plan/delivery-plan-detail-buyer?id=4'), taps: ['确认'], path: '/bulk_purchase_plan/update_purchase_plan_confirm_again', count: count('delivery plans', one => one.state === '进行中'), done: /确认成功/ },
  { name: 'a truck is loaded', phone: seller, open: load, taps: ['提交发货信息'], path: '/bulk_purchase_detailed/add_bulk_purchase_detailed', count: count('bulk loads', isWeighed('deliver')), done: '提交成功' },
  { name: 'a truck is unloaded', open: weigh, taps: ['确认卸货'], path: '/bulk_purchase_detailed/update_receive_detailed', count: count('bulk loads', isWeighed('receive')), done: '提交成功' },
  { name: 'loads are billed', phone: seller, open: tickAll, taps: ['结算', '确认'], path: '/bulk_settlement/add_settlement', count: count('bulk settlements'), done: '提交成功' },
  { name: 'a settlement is paid', open: page('settlement-management/buyer-detail?id=331'), taps: ['确认结算', '确定'], path: '/bulk_settlement/update_settlement_confirm', count: count('bulk settlements', one => one.state === '已结算/已确认'), done: /操作成功/ },
] satisfies Change[]
