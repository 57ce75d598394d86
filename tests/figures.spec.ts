import { expect, test } from './journey'

/** Rounds to the cent, half a cent up. */
const cents = (yuan: number) => Math.round(Number((yuan * 100).toFixed(6))) / 100
const money = (yuan: number) => `¥${cents(yuan).toFixed(2)}`
const sum = (values: number[]) => cents(values.reduce((all, one) => all + one, 0))
const masked = (phone: string) => `${phone.slice(0, 3)}****${phone.slice(-4)}`

interface Page {
  page: string
  phone?: string
  /** Records that the page shows, by the names of their collections: their ids, or a condition that selects them. */
  of: Record<string, (number | string)[] | ((record: any) => boolean)>
  /** The texts that the page has to show, made from these records alone. */
  reads: (...records: any[]) => string[]
}

const isOwnInMarch = ({ account_id, create_time }: any) => account_id === 2003 && create_time.startsWith('2027-03')
const total = (movements: any[], type: string) =>
  `¥${sum(movements.filter(one => one.buyer_flow_type === type).map(one => one.trade_amount)).toLocaleString('en', { minimumFractionDigits: 2 })}`

const pages: Page[] = [
  {
    page: 'subPackages/mine-package/goods-details/goods-details?id=101001',
    of: { goods: [101001] },
    reads: goods => [
      `上车价 ¥${goods.goods_price}/吨 ${goods.gains > 0 ? '↑' : '↓'}${Math.abs(goods.gains)} 市场价 ¥${goods.product_price}/吨`,
      `热值 ${goods.calorific_value}Kcal/kg`,
      `装车费用 ${goods.load_fee}元/车`,
    ],
  },
  {
    page: 'pages/quotation/lump-coal',
    of: { products: [10110, 10111] },
    reads: (...products) => products.map(({ block_type, calorific_value, one_vote_price, one_vote_gains }) =>
      `${block_type}(${calorific_value}卡) ¥${one_vote_price} ${Math.abs(one_vote_gains)}${one_vote_gains > 0 ? '↑' : '↓'}`),
  },
  {
    page: 'subPackages/mine-package/order/order-detail?id=7019',
    of: { 'sale orders': [7019] },
    reads: order => [
      `优惠 ¥${order.goods_discount_price}/吨 成交单价 ¥${order.order_price}/吨`,
      `下单数量 ${order.buy_number_cars}车`,
      `允许货损 ${order.loss_number}吨 运价 ¥${order.transport_price}/吨`,
    ],
  },
  {
    page: 'subPackages/mine-package/order/sale-detail?id=70131',
    of: { 'detail bills': [70131], 'sale orders': [7013] },
    reads: ({ goods_deliver_amount: tons, platform_deposit }, { order_price, goods_discount_price }) => [
      `待付款 ${money(order_price * tons - platform_deposit)}`,
      `优惠： ${goods_discount_price}元/吨`,
      `结算重量 ${tons}吨 结算金额 ${money(order_price * tons)}`,
    ],
  },
  {
    page: 'subPackages/package-four/delivery-plan/delivery-plan-detail-buyer?id=5',
    of: { 'delivery plans': [5] },
    reads: ({ goods_price, plan_amount, buyer_service_fee, buyer_assay_fee }) => [
      `发货数量 ${plan_amount}吨`,
      `单价(元/吨) ¥${goods_price} 数量(吨) ${plan_amount} 交易保障服务费 ¥${buyer_service_fee}/吨 采样化验服务费 ¥${buyer_assay_fee}/吨`,
      `所需冻结总金额 ${money((goods_price + buyer_service_fee + buyer_assay_fee) * plan_amount)}`,
    ],
  },
  {
    page: 'subPackages/package-four/waybill-management/waybill-management-detail?id=2150',
    phone: '13800000004',
    of: { 'bulk loads': [2150] },
    reads: load => [
      `发货重量 ${load.goods_deliver_amount}吨`,
      `单价 ¥${load.goods_price}/吨 发货金额 ${money(load.goods_price * load.goods_deliver_amount)}`,
    ],
  },
  {
    page: 'subPackages/package-four/settlement-management/buyer-detail?id=331',
    of: { 'bulk loads': [2153, 2154] },
    reads: (...loads) => {
      const { goods_price, buyer_service_fee, buyer_assay_fee } = loads[0]
      const [tons, fees] = [sum(loads.map(load => load.goods_settle_amount)), buyer_service_fee + buyer_assay_fee]
      return [
        `结算车数 2车 结算重量 ${tons}吨 抹零金额 ¥0.00 商品结算金额 ${money(goods_price * tons)}`,
        `平台服务费结算金额 ¥${fees}/吨`,
        `结算总金额 ${money((goods_price + fees) * tons)}`,
      ]
    },
  },
  {
    page: 'subPackages/mine-package/lookfor-car/FindCarDetails?title=进行中&id=7303',
    of: { 'truck requests': [7303] },
    reads: request => [
      `发货人电话： ${request.seller_org_phone}`,
      `装车费（元）： ${request.load_price}`,
      `运价（元/吨）： ${request.transport_price}`,
    ],
  },
  {
    page: 'subPackages/freight-network/waybill-management/waybill-management?id=7101',
    of: { trips: [72048] },
    reads: ({ loaded, cargo }) => [`${loaded.tons}吨 ${cargo.price}元`],
  },
  {
    page: 'subPackages/freight-network/payment-settlement/index',
    of: { trips: [72040, 72041, 72042, 72043, 72044, 72045] },
    reads: (...trips) => {
      const freights = trips.map(({ unloaded, cargo }) => cents(unloaded.tons * cargo.price))
      const fees = freights.map(freight => cents(freight * 0.058))
      return [`应付 ${money(sum([...freights, ...fees]))} 平台服务费 ${money(sum(fees))} 运费 ${money(sum(freights))}`]
    },
  },
  {
    page: 'subPackages/freight-network/wallet/withdrawal-records',
    of: { 'withdrawals of shippers': [20032] },
    reads: ({ amount, last4 }) => [`提现金额 ${amount.toLocaleString('en')}.00元`, `**** ${last4}`],
  },
  {
    page: 'subPackages/package-two/fundsmanagement/accountList',
    of: { 'fund movements': isOwnInMarch },
    reads: (...month) => {
      const [thawed, paid] = [1, 2].map(part => month.find(({ id }) => id === `delivery plan 3 settled, ${part}`))
      return [
        `3月 支出 ${total(month, '出金')} 收入 ${total(month, '入金')}`,
        `${thawed.remarks} ${cents(thawed.trade_amount)} 流水单号：${thawed.order_num} 已解冻`,
        `${paid.remarks} -${cents(paid.trade_amount)} 流水单号：${paid.order_num}`,
      ]
    },
  },
  {
    page: 'subPackages/freight-network/account-list/account-list',
    of: { 'fund movements': isOwnInMarch },
    reads: (...month) => [`3月 运费支出 ${total(month, '出金')} 充值 ${total(month, '入金')}`],
  },
  {
    page: 'subPackages/mine-package/shipping-address/shipping-address',
    of: { 'delivery addresses': [20030, 20031] },
    reads: (...addresses) => addresses.map(({ buyer_org, buyer_phone }) => buyer_org + masked(buyer_phone)),
  },
  {
    page: 'pages/mine/mine',
    of: { users: [1003] },
    reads: user => [user.name + masked(user.phone)],
  },
]

for (const { page, phone, of, reads } of pages) {
  test(`${page.replace(/\?.*/, '')} shows the figures of its records`, async ({ app }) => {
    await app.setTime('2027-03-10 10:00:00') // prices and months change
    await app.signIn(phone)
    await app.open(page)
    await app.settle()
    const shown = await app.read()
    const records = await Promise.all(Object.entries(of).map(async ([name, ids]) => {
      const all = await app.records(name)
      return typeof ids === 'function' ? all.filter(ids) : ids.map(id => all.find(one => one.id === id))
    }))
    for (const line of reads(...records.flat()))
      expect.soft(shown).toContain(line.replace(/\s/g, ''))
  })
}
