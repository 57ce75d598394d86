import { expect, it } from 'vitest'
import { fetch } from './server'

let world = 0
async function send(path: string, body?: unknown, token = '') {
  const response = await fetch(new Request(`http://portal${path}`, {
    method: body === undefined ? 'GET' : 'POST',
    headers: { cookie: `sample-world=payments${world}`, authorization: token },
    body: body === undefined ? undefined : JSON.stringify(body),
  }))
  return response.json()
}
const ask = (token: string, path: string, body?: unknown) => send(`/sample/prod/buyer_portal${path}`, body, token)
const records = (name: string) => send(`/control/records/${encodeURIComponent(name)}`)
const signIn = async (phone: string) => (await send('/control/sign-in', { phone })).token

const placeMap = async (me: string) => {
  const map = (await records('goods')).find((one: any) => one.product_type === '地图' && one.physical_virtual)
  const { results: [address] } = await ask(me, '/delivery_address/get_buy_info_address_page', {})
  return (await ask(me, '/sale_order/add_other_sale_order', { goods_id: map.id, goods_price: map.skuList[0].goods_price, buy_number_cars: 1, receive_id: address.id, sku_id: map.skuList[0].id })).data.id
}

/** What users pay for. Each function prepares such a payment, and returns a function that requests its payment data. */
const things: Record<string, (me: string) => Promise<() => Promise<any>>> = {
  'a settlement': async (me) => {
    const { results: [{ buyer_org_id, seller_org_id, order_price }] } = await ask(me, '/sale_settlement_order/get_buy_sale_settlement_page', { page: 1, size: 1 })
    return () => ask(me, '/sale_settlement_order/get_small_program_refund_hf', { buyer_org_id, seller_org_id, paymentAmount: order_price })
  },
  'a map': async (me) => {
    const id = await placeMap(me)
    return () => ask(me, `/sale_order/get_sale_order_payment_info?id=${id}`)
  },
  'deposits': async me => () => ask(me, '/sale_order/get_sale_order_payment_info?id=7005'),
  'a certification': async (me) => {
    await send('/control/do', { group: '企业认证', id: 2003, action: '取消认证' })
    const { data: { id } } = await ask(me, '/buyer_company_vip/create_vip_order', { yearNumber: 1, im_buy_company_id: 2003 })
    return () => ask(me, `/buyer_company_vip/vip_order_pay_money?id=${id}`)
  },
  'a membership': async (me) => {
    const { data: { id } } = await ask(me, '/buyer_vip_order/add_buyer_vip_order_buy', { membership_plan_code: 'YEAR' })
    return () => ask(me, `/buyer_vip_order/get_buyer_vip_order_payment_info?id=${id}`)
  },
  'live traffic': async (me) => {
    const { data: { id } } = await ask(me, '/buyer_traffic_vip_order/add_traffic_vip_order', {})
    return () => ask(me, `/buyer_traffic_vip_order/get_traffic_vip_order_payment_info?id=${id}`)
  },
}

it.each(Object.entries(things))('takes the money for %s once, and refunds a second payment from another phone', async (_, prepare) => {
  world++
  const me = await signIn('13800000003')
  const toPay = await prepare(me)
  const [first, second] = [await toPay(), await toPay()]
  await send('/sample/payments', first.data)
  await send('/sample/payments', second.data)
  const [kept, given] = await records('payments')
  expect([kept.returned, given.returned]).toEqual([0, given.yuan])
})

it.each([
  ['was cancelled', '/buyer_vip_order/cancel_buyer_vip_order'],
  ['belongs to a closed account', '/buyer_user/buyer_user_loginout'],
])('refunds the payment for a membership that %s meanwhile', async (_, path) => {
  world++
  const me = await signIn('13800000001')
  const { data: { id } } = await ask(me, '/buyer_vip_order/add_buyer_vip_order_buy', { membership_plan_code: 'YEAR' })
  const { data } = await ask(me, `/buyer_vip_order/get_buyer_vip_order_payment_info?id=${id}`)
  expect(await ask(me, path, { id })).toMatchObject({ ok: true })
  await send('/sample/payments', data)
  expect(await records('payments')).toMatchObject([{ returned: 398 }])
})

it('certifies a company that has paid, whatever was ordered meanwhile', async () => {
  world++
  const me = await signIn('13800000002')
  const order = async (yearNumber: number) => (await ask(me, '/buyer_company_vip/create_vip_order', { yearNumber, im_buy_company_id: 2002 })).data
  const one = await order(1)
  const paid = await ask(me, `/buyer_company_vip/vip_order_pay_money?id=${one.id}`)
  const two = await order(3)
  await send('/sample/payments', paid.data)
  const { data } = await ask(me, '/buyer_user/get_buyer_user_by_token')
  expect([data.buyerCompany.vip_company, data.imBuyerCompanyVip.id]).toEqual(['已认证', one.id])
  expect((await ask(me, `/buyer_company_vip/vip_order_pay_money?id=${two.id}`)).ok).toBe(false)
  expect((await ask(me, '/buyer_company_vip/select_vip_order_by_id', { id: two.id })).data.status).toBe('已取消')
})

it('refunds the certification fee of a company whose only member has closed the account', async () => {
  world++
  const me = await signIn('13800000001')
  const company = (await ask(me, '/buyer_company/add_buyer_company_register', { company_name: '东胜暖冬煤业', self_support: '企业' })).data
  const order = (await ask(me, '/buyer_company_vip/create_vip_order', { yearNumber: 1, im_buy_company_id: company.id })).data
  const { data } = await ask(me, `/buyer_company_vip/vip_order_pay_money?id=${order.id}`)
  expect(await ask(me, '/buyer_user/buyer_user_loginout', {})).toMatchObject({ ok: true })
  await send('/sample/payments', data)
  expect(await records('payments')).toMatchObject([{ returned: 600 }])
})
