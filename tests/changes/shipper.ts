import type { Change } from '../changes.spec'
import type { App } from '../journey'

const page = (name: string) => `subPackages/freight-network/${name}`

async function fillHeader(app: App) {
  await app.open(page('invoice-header/add-invoice-header?id=31'))
  await app.top.getByLabel('银行账户').fill('6200990100009999')
}

async function adjust(app: App) {
  await app.store({ paymentSettlementOrderDetails: { order: { id: '7103' }, currentTab: '运单签收', currentTabDot: '待签收' } })
  await app.open(page('payment-settlement/details?id=7103'))
  await app.top.getByRole('button', { name: '调整运费' }).first().click()
  await app.page.getByLabel('调整金额').fill('50')
  await app.page.getByLabel('调整原因').fill('矸石多')
}

export default [
  {
    name: 'an invoice header is changed',
    open: fillHeader,
    taps: ['保存'],
    path: '/invoice_info/update_invoice_info',
    count: async app => (await app.records('invoice headers')).filter(({ bank_account }) => bank_account === '6200990100009999').length,
    done: /成功/,
  },
  {
    name: 'freight is reduced',
    open: adjust,
    taps: ['确认'],
    path: '/transport_order/v2/update_traffic_transport_price',
    count: async app => (await app.records('trips')).flatMap(({ adjustments }) => adjustments).length,
    done: '修改成功',
  },
] satisfies Change[]
