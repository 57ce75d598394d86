import type { Change } from '../changes.spec'
import type { App } from '../journey'

const page = (name: string) => `subPackages/freight-network/${name}`

async function fillHeader(app: App) {
  await app.open(page('invoice-header/add-invoice-header?id=31'))
  await app.top.getByLabel('银行账户').fill('6200990100009999')
}

async function openTrips(app: App, currentTab: string, currentTabDot: string) {
  await app.store({ paymentSettlementOrderDetails: { order: { id: '7103' }, currentTab, currentTabDot } })
  await app.open(page('payment-settlement/details?id=7103'))
}

async function adjust(app: App) {
  await openTrips(app, '运单签收', '待签收')
  await app.top.getByRole('button', { name: '调整运费' }).first().click()
  await app.page.getByLabel('调整金额').fill('50')
  await app.page.getByLabel('调整原因').fill('矸石多')
}

async function reprice(app: App) {
  await app.open(page('source-goods/source-goods'))
  await app.top.getByRole('button', { name: '修改运价' }).first().click()
  await app.page.getByPlaceholder('请输入调整后运价').fill('191')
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
    name: 'the price of a load is changed',
    open: reprice,
    taps: ['确认调整'],
    path: '/transport_order/zur/price',
    count: async app => (await app.records('truck requests')).filter(({ transport_price }) => Number(transport_price) === 191).length,
    done: '运价调整成功',
    unclear: '调价结果待核实，请刷新后按原价格重试',
  },
  {
    name: 'freight is reduced',
    open: adjust,
    taps: ['确认'],
    path: '/transport_order/v2/update_traffic_transport_price',
    count: async app => (await app.records('trips')).flatMap(({ adjustments }) => adjustments).length,
    done: '修改成功',
  },
  {
    name: 'freight is paid from the account',
    async open(app) {
      await openTrips(app, '运费支付', '待支付')
      await app.top.getByRole('checkbox', { name: '全选' }).click()
    },
    taps: ['确认支付'],
    password: true,
    path: '/transport_order/v2/traffic_pay',
    count: async app => (await app.records('fund movements')).filter(({ remarks }) => String(remarks).startsWith('运费')).length,
    done: /支付成功/,
    unclear: '网络异常，请在列表核实支付结果，勿重复支付',
  },
] satisfies Change[]
