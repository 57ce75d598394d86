import { beforeEach, describe, expect, it } from 'vitest'
import { fetch } from '../../server'

let world = 0
let token = ''
beforeEach(async () => {
  world++
  // Prices change at eight in the morning.
  await send('/control/clock', { now: '2027-03-03 10:00:00' })
})

async function send(path: string, body?: unknown, headers: Record<string, string> = {}) {
  const response = await fetch(new Request(`http://portal${path}`, {
    method: body === undefined ? 'GET' : 'POST',
    headers: { cookie: `sample-world=orders-${world}`, authorization: token, ...headers },
    body: body === undefined ? undefined : JSON.stringify(body),
  }))
  return response.json()
}

const ask = (path: string, body?: unknown) => send(`/sample/prod/buyer_portal${path}`, body)
const act = (group: string, id: unknown, action: string, text?: string) => send('/control/do', { group, id, action, text })
const wait = (hours: number) => send('/control/clock', { forward: hours * 60 })
const records = (name: string) => send(`/control/records/${encodeURIComponent(name)}`)

async function signIn(phone: string) {
  const user = await send('/control/sign-in', { phone })
  token = user.token
  return user
}

/** Signs in for a company that buys with tax and has never ordered, and adds an address. */
async function newBuyer() {
  await signIn('13800000006')
  const { data } = await ask('/delivery_address/add_buy_info_address', { buyer_org: '吕晓芸', buyer_phone: '15400000000', province: '河北省', city: '唐山市', district: '曹妃甸区', address: '料场' })
  return data.id
}

const isLump = (one: any) => one.product_type === '块煤' && one.settlement_mode === '两票' && one.goods_state && one.produce_status === '正常生产' && !one.skuList.length && one.stock >= 330

const findGoods = async (test: (one: any) => boolean) => (await records('goods')).find(test)

const payloadFor = (one: any, receive_id: unknown, more: object = {}) =>
  ({ goods_id: one.id, goods_price: one.goods_price, buy_number_cars: '2', receive_id, trade_type: '自提', sku_id: '', ...more })

const place = (payload: object) => ask('/sale_order/add_sale_order', payload)

const rows = async (kind: 'sale_order' | 'sale_order_detailed', param: object[]) =>
  (await ask(`/${kind}/get_${kind}_page`, { page: 1, size: 50, param: [{ field: 'buyer_user_id', value: 1006 }, ...param] })).results

/** Where the buyer finds the order and its bills: the tab, its badge and what the details say. */
async function look(id: number, commerce_type = '块煤') {
  const { data } = await ask(`/sale_order/get_buy_sale_order_count?commerce_type=${encodeURIComponent(commerce_type)}`)
  const tabs: Record<string, number> = {}
  const type = { field: 'commerce_type', value: commerce_type }
  for (const list of ['备货中', '已完成'])
    tabs[list] = (await rows('sale_order', [type, { field: 'buy_order_status', value: list }])).length
  for (const list of ['待付款', '待发货', '待收货', '待评价'])
    tabs[list] = (await rows('sale_order_detailed', [type, { field: 'buyer_order_status', value: list }])).length
  expect(data, 'badges count what the lists hold').toEqual({ onStock: tabs.备货中, toPaid: tabs.待付款, waitSend: tabs.待发货, waitCollect: tabs.待收货, waitEvaluate: tabs.待评价 })
  const { data: order } = await ask(`/sale_order/get_sale_order_by_id?id=${id}`)
  return { order: order.buy_order_status, bills: order.saleOrderDetailedList.map((bill: any) => bill.buyer_order_status), tabs: Object.keys(tabs).filter(tab => tabs[tab]) }
}

describe('an order', () => {
  it('goes from the order to the paid settlement, the same in every view', async () => {
    const address = await newBuyer()
    const coal = await findGoods(one => isLump(one) && one.goods_type !== '自营商家')
    const { data: { id } } = await place(payloadFor(coal, address))
    expect(await look(id)).toEqual({ order: '待确认', bills: [], tabs: ['备货中'] })
    await act('卖货订单', id, '确认订单')
    expect(await look(id)).toEqual({ order: '待调车', bills: [], tabs: ['备货中'] })

    const truck = (plate: string) => ({ id, driver_name: '', driver_phone: '15412345678', vehicle_plate_num: plate })
    const enterTrucks = (...plates: string[]) => ask('/sale_order_detailed/add_sale_order_detailed', plates.map(truck))
    expect(await enterTrucks('陕K12A45', '陕K12A46', '陕K12A47')).toMatchObject({ ok: false, msg: '最多还可录入2辆车' })
    expect(await enterTrucks('K12')).toMatchObject({ ok: false, msg: '请输入正确的车牌号' })
    expect(await enterTrucks('陕K12A45')).toMatchObject({ ok: true })
    expect(await enterTrucks('陕K12A45'), 'the same tap twice').toMatchObject({ ok: false, msg: '车牌号陕K12A45已经录入' })
    expect(await look(id)).toEqual({ order: '待调车', bills: ['待付款'], tabs: ['备货中', '待付款'] })
    await enterTrucks('陕K12A46')
    expect(await look(id)).toEqual({ order: '进行中', bills: ['待付款', '待付款'], tabs: ['待付款'] })

    const { data: due } = await ask(`/sale_order_detailed/get_deposit_list_by_sale_order_id?sale_order_id=${id}`)
    const [first, second] = due
    await act('明细单', first.id, '支付定金')
    const { data: { prepayid } } = await ask(`/sale_order/get_sale_order_payment_info?id=${id}`)
    expect(await records('payments')).toMatchObject([{ id: prepayid, yuan: second.platform_deposit }])
    await send('/sample/payments', { prepayid })
    expect(await look(id)).toEqual({ order: '进行中', bills: ['待发货', '待发货'], tabs: ['待发货'] })

    await act('明细单', first.id, '装车', '33.5')
    await act('明细单', second.id, '装车', '34.28')
    expect(await look(id)).toEqual({ order: '待收货', bills: ['待收货', '待收货'], tabs: ['待收货'] })

    const receive = (bill: any) => ask('/sale_order_detailed/update_inspection_receive', { id: bill.inspection_order_id, sale_order_detailed_id: bill.id })
    expect(await receive(first)).toMatchObject({ ok: true })
    expect(await receive(first)).toMatchObject({ ok: false, msg: '已经确认收货' })
    await receive(second)
    expect(await ask('/buyer_vip_order/get_buyer_vip_order_gifts')).toMatchObject({ ok: true, data: true })
    expect(await look(id)).toEqual({ order: '已完成', bills: ['待评价', '待评价'], tabs: ['已完成', '待评价'] })

    const evaluate = () => ask('/evaluate/add_evaluate_buyer', { goods_detailed_order_id: first.id, goods_quality_degree: 5, evaluate_comment: '煤块均匀，火力旺' })
    expect(await evaluate()).toMatchObject({ ok: true })
    expect(await evaluate()).toMatchObject({ ok: false })
    expect(await look(id)).toEqual({ order: '已完成', bills: ['已完成', '待评价'], tabs: ['已完成', '待评价'] })
    expect((await ask('/evaluate/get_effective_evaluate_buyer_page', { param: [{ field: 'goods_id', value: coal.id }], sort: [{ field: 'create_time', order: 'DESC' }] })).results[0])
      .toMatchObject({ evaluate_comment: '煤块均匀，火力旺', mine_factory_id: coal.mine_factory_id, product_type: '块煤' })

    const settling = async (list: string) => (await ask(`/sale_settlement_order/get_buy_sale_settlement_${list}`, {})).results
    const total = Number(((33.5 + 34.28) * coal.goods_price - 2 * first.platform_deposit).toFixed(2))
    expect(await settling('stay_page')).toMatchObject([{ order_price: total, sale_detailed: [{ goods_settle_amount: 33.5 }, { goods_settle_amount: 34.28 }] }])
    await act('待结算订单', id, '生成结算单')
    expect(await settling('stay_page')).toEqual([])
    const [{ buyer_org_id, seller_org_id }] = await settling('page')
    const pay = (paymentAmount: unknown, payer = buyer_org_id) =>
      ask('/sale_settlement_order/get_small_program_refund_hf', { buyer_org_id: payer, seller_org_id, paymentAmount })
    expect(await pay(total + 1)).toMatchObject({ ok: false })
    expect(await pay(1, 2003)).toMatchObject({ ok: false })
    await send('/sample/payments', (await pay('1000.5')).data)
    expect(await settling('page')).toMatchObject([{ order_price: Number((total - 1000.5).toFixed(2)), sale_detailed: [{ paid_price: 1000.5, settle_amount: 2 }] }])
    const [settlement] = (await records('settlements')).slice(-1)
    await act('结算单', settlement.id, '银行转账到账')
    expect(await settling('page')).toEqual([])
    expect((await ask('/sale_payment_records/get_sale_payment_records_page', {})).results.map((one: any) => one.payment_method)).toEqual(['微信支付', '银行转账'])
  })
  it('of a map is paid at once, and comes by courier', async () => {
    const address = await newBuyer()
    const map = await findGoods(one => one.product_type === '地图' && one.physical_virtual)
    const [sku] = map.skuList
    const { data: { id } } = await ask('/sale_order/add_other_sale_order', payloadFor(map, address, { sku_id: sku.id, goods_price: sku.goods_price, buy_number_cars: 3 }))
    expect(await look(id, '地图')).toEqual({ order: '待付款', bills: [], tabs: ['已完成'] })
    const { data } = await ask(`/sale_order/get_sale_order_payment_info?id=${id}`)
    expect(await records('payments')).toMatchObject([{ yuan: sku.goods_price * 3 }])
    await send('/sample/payments', data)
    expect(await ask(`/sale_order/get_sale_order_payment_info?id=${id}`)).toMatchObject({ ok: false, msg: '订单已支付' })
    expect(await look(id, '地图')).toEqual({ order: '进行中', bills: ['待发货'], tabs: ['待发货'] })
    const { data: { saleOrderDetailedList: [parcel] } } = await ask(`/sale_order/get_sale_order_by_id?id=${id}`)
    await act('明细单', parcel.id, '寄出')
    expect(await rows('sale_order_detailed', [])).toMatchObject([{ order_type: 'MAP', traffic_id: expect.stringMatching(/^SD/), goods: { physical_virtual: true } }])
    await ask('/sale_order_detailed/update_inspection_receive', { sale_order_detailed_id: parcel.id })
    expect(await look(id, '地图')).toEqual({ order: '已完成', bills: ['待评价'], tabs: ['已完成', '待评价'] })
  })

  it('is cancelled automatically after a day, and the buyer is informed', async () => {
    const address = await newBuyer()
    const coal = await findGoods(isLump)
    const { data: { id } } = await place(payloadFor(coal, address))
    const isCancelled = async () => (await ask('/buyer_company/get_buyer_company_pop')).data
    await wait(23.9)
    expect([(await look(id)).order, await isCancelled()]).toEqual(['待确认', false])
    await wait(0.2)
    expect([await look(id), await isCancelled()]).toEqual([{ order: '已取消', bills: [], tabs: ['已完成'] }, true])
    await ask('/buyer_company/update_buyer_company_pop')
    expect(await isCancelled()).toBe(false)
    expect(await act('卖货订单', id, '确认订单')).toMatchObject({ ok: false })
  })
})

describe('placing an order', () => {
  it('takes prices, stock and rights from its own records', async () => {
    const address = await newBuyer()
    const coal = await findGoods(isLump)
    const other = (test: (one: any) => boolean) => findGoods(test)
    const refusals: [why: string, payload: object][] = [
      [`商品价格已变为￥${coal.goods_price}，请返回商品重新下单`, payloadFor(coal, address, { goods_price: 1 })],
      ['请选择收货地址', payloadFor(coal, 20030)],
      ['请选择购买数量', payloadFor(coal, address, { buy_number_cars: 0.5 })],
      [`库存不足，目前最多可订${Math.floor(coal.stock / 33)}车`, payloadFor({ ...coal }, address, { buy_number_cars: 100 })],
      ['优惠券已使用或已过期', payloadFor(coal, address, { coupon_id: 1 })],
      ['商品已下架', payloadFor(await other(one => !one.goods_state), address)],
      ['煤矿检修，暂时不能下单', payloadFor(await other(one => one.produce_status === '检修' && one.settlement_mode === '两票' && one.goods_state), address)],
      ['当前煤厂类型不可购买”不含税”的商品', payloadFor(await other(one => one.settlement_mode === '一票' && one.product_type === '块煤'), address)],
    ]
    for (const [msg, payload] of refusals)
      expect(await place(payload)).toMatchObject({ ok: false, msg })
    await signIn('13800000005')
    expect(await place(payloadFor(coal, address))).toMatchObject({ ok: false, msg: '您是黑名单用户，无法下单，请联系平台客服' })
    expect((await records('sale orders')).filter((order: any) => order.buyer_user_id === 1006)).toEqual([])
  })

  it('gives the group-buying price to buyers who saw it', async () => {
    await signIn('13800000002')
    const { results: [address] } = await ask('/delivery_address/get_buy_info_address_page', {})
    let offer = (await records('group-buying'))[1]
    const buy = async (less: number) => {
      const { data } = await place(payloadFor({ id: offer.goods_id, goods_price: offer.goods_price - less }, address.id))
      return data && (await ask(`/sale_order/get_sale_order_by_id?id=${data.id}`)).data.order_price
    }
    expect([await buy(0), await buy(offer.goods_discount_price), await buy(1)]).toEqual([offer.goods_price, offer.goods_price - offer.goods_discount_price, null])
    await wait(24 * 10)
    offer = (await records('group-buying'))[1]
    expect(await buy(offer.goods_discount_price)).toBe(null)
  })

  it('twice on purpose gives two orders, which only their buyers see', async () => {
    const address = await newBuyer()
    const payload = payloadFor(await findGoods(isLump), address)
    const { data: { id } } = await place(payload)
    expect((await place(payload)).data.id).not.toBe(id)
    expect(await rows('sale_order', [])).toHaveLength(2)

    await signIn('13800000003')
    expect(await rows('sale_order', [])).toEqual([])
    for (const call of ['get_sale_order_by_id', 'update_sale_order_status_cancel', 'get_sale_order_payment_info'])
      expect(await ask(`/sale_order/${call}?id=${id}`)).toMatchObject({ ok: false, msg: '订单不存在' })
  })
})

it('shows a truck moving towards the buyer while the clock goes on', async () => {
  await signIn('13800000003')
  const { results } = await ask('/sale_order_detailed/get_sale_order_detailed_page', { param: [{ field: 'traffic_status', value: '运输中' }] })
  const bill = results.find((one: any) => one.vehicle_plate_num)
  const track = async () => (await ask(`/sale_order_detailed/get_traffic_locus?inspection_order_id=${bill.inspection_order_id}`)).data.traffic_locus_list
  const away = (point: any) => Math.hypot(point.lat / 600_000 - bill.route.to.latitude, point.lon / 600_000 - bill.route.to.longitude)
  const before = await track()
  expect(before.map((point: any) => point.utc)).toEqual(before.map((point: any) => point.utc).sort((a: number, b: number) => b - a))
  await wait(1)
  const after = await track()
  expect(away(after[0])).toBeLessThan(away(before[0]))
  await act('明细单', bill.id, '到达')
  expect(away((await track())[0])).toBeCloseTo(0, 4)
})
