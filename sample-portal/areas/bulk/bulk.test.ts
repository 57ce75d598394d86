/*
 * Plays the bulk coal trade through the portal's own request handler, as a buyer and a seller with
 * separate tokens. Before each test a new world is named and both sides sign in to it, so the
 * sample records and balances don't carry changes from one test to the next. The helpers build on
 * each other in the order of the trade: a signed contract, an agreed plan, unloaded trucks, a
 * settlement. Balances are read before and after the steps, and the differences are compared with
 * amounts worked out by hand.
 */
import { beforeEach, describe, expect, it } from 'vitest'
import { fetch } from '../../server'

/**
 * Sent as a cookie with each request. It is read at the time of the call, so a request that
 * outlives its test would land in the next world.
 */
let world = 0
/**
 * Filled anew for each world, with the phone number as key.
 */
const tokens: Record<string, string> = {}
const buyer = '13800000003'
const seller = '13800000004'

/**
 * Without a body this is a GET, otherwise a POST with JSON. A phone without a token sends an empty
 * authorization. The status code is not looked at, so refusals reach the tests as ordinary answers
 * with ok set to false.
 */
async function send(path: string, body?: unknown, phone = '') {
  const response = await fetch(new Request(`http://portal${path}`, {
    method: body === undefined ? 'GET' : 'POST',
    headers: { cookie: `sample-world=bulk-${world}`, authorization: tokens[phone] ?? '' },
    body: body === undefined ? undefined : JSON.stringify(body),
  }))
  return response.json()
}

/**
 * Both sides use the same path prefix; only the token tells the portal who is asking.
 */
const by = (phone: string) => (path: string, body?: unknown) => send(`/sample/prod/buyer_portal${path}`, body, phone)
const buy = by(buyer)
const sell = by(seller)
/**
 * Goes to the controls rather than the portal's routes, without a token. An undefined text
 * disappears from the JSON.
 */
const act = (group: string, id: unknown, action: string, text?: string) => send('/control/do', { group, id, action, text })

beforeEach(async () => {
  // Must come before signing in, or the tokens would be requested for the previous world.
  world++
  for (const phone of [buyer, seller])
    tokens[phone] = (await send('/control/sign-in', { phone })).token
})

/** Both sides' balances, and what is frozen of the buyer's. */
async function money() {
  const read = async (ask: typeof buy, path: string) => {
    const { data } = await ask(`/fund_account/${path}`)
    // Checked on each reading for both sides: what can be spent is the balance less the frozen
    // part.
    expect(data.residue_amount).toBe(cent(data.balance_amount - data.freeze_amount))
    return data
  }
  const [own, theirs] = [await read(buy, 'get_fund_account'), await read(sell, 'get_supplier_fund_account')]
  return { buyer: own.balance_amount, frozen: own.freeze_amount, seller: theirs.balance_amount }
}
/**
 * Removes the binary remainder of a calculation in yuan, so that amounts can be compared with
 * toEqual.
 */
const cent = (yuan: number) => Math.round(yuan * 100) / 100

/**
 * The plan as the buyer sees it, so settlement_price includes the fees.
 */
const planOf = async (id: number) => (await buy(`/bulk_purchase_plan/get_bulk_purchase_plan?id=${id}`)).data

async function signedContract() {
  const payload = { supplier_id: 5001, buyer_org_id: 2003, goods_type: '块煤', purchase_amount: '100', contract_remark: '水洗', price_type: '两票' }
  const { data } = await buy('/bulk_contract/add_bulk_contract', payload)
  // The seller signs for 90.5 tons instead of 100. The empty remark, the other buyer_org and the
  // fee of 0 must not get through; the test of permissions looks at the contract afterwards.
  expect(await sell('/bulk_contract/update_bulk_contract_confirm', { id: data.id, goods_type: '块煤', purchase_amount: '90.5', contract_remark: '', contract_file: 'a.png', buyer_org: '别人', seller_service_fee: 0 })).toMatchObject({ ok: true })
  return data.id
}

/**
 * The seller proposes and the buyer confirms, which is what freezes the money. Fields in more
 * replace the defaults because they are spread last.
 */
async function agreedPlan(more: object = {}) {
  const contract_id = await signedContract()
  const { data } = await sell('/bulk_purchase_plan/add_bulk_purchase_plan', { contract_id, price_type: '', goods_name: '六零块', goods_price: '615.35', plan_amount: '90.5', deliver_address: '矿', receive_address: '场', goods_order_settlement_type: '按实收', remark: '', ...more })
  expect(await buy(`/bulk_purchase_plan/update_purchase_plan_confirm?id=${data.id}`)).toMatchObject({ ok: true })
  return data.id
}

/**
 * The seller reports the tons sent, the buyer the tons received, which are the same unless given.
 * A refusal to load shows the portal's own message as the reason of the failure.
 */
async function unloaded(plan_id: number, sent: string, received = sent) {
  const { data, msg } = await sell('/bulk_purchase_detailed/add_bulk_purchase_detailed', { plan_id, vehicle_plate_num: '蒙K12345', goods_deliver_amount: sent })
  expect(data, msg).toBeTruthy()
  expect(await buy('/bulk_purchase_detailed/update_receive_detailed', { id: data.id, goods_receive_amount: received })).toMatchObject({ ok: true })
  return data.id
}

/**
 * The price is the seller's total after the deduction off, without the buyer's fees. The answer
 * isn't checked here, because some callers expect a refusal.
 */
const settle = (ids: number[], price: number, off = 0) =>
  sell('/bulk_settlement/add_settlement', { ids, buyer_org_id: 2003, seller_org_id: 5001, seller_trade_actual_price: price, paid_reduce_price: off, remark: '' })

it('buys by contract, freezes, loads, unloads and settles to the cent', async () => {
  const before = await money()
  const plan = await agreedPlan()
  // (615.35 + 3 + 1.5) × 90.5
  expect(await money()).toEqual({ ...before, frozen: cent(before.frozen + 56_096.43) })

  // 64.33 tons are sent but 64.2 received, and this plan is settled by what was received.
  const loads = [await unloaded(plan, '33.33', '33.2'), await unloaded(plan, '31')]
  // 615.35 × 64.2 = 39505.47, and the deduction of 0.47 makes it 39505.
  const price = cent(615.35 * 64.2 - 0.47)
  // One yuan too much is refused, and the message must contain 39505.
  expect(await settle(loads, price + 1)).toMatchObject({ ok: false, msg: expect.stringContaining(String(price)) })
  const { data: { id } } = await settle(loads, price, 0.47)
  expect(await settle(loads, price, 0.47), 'once only').toMatchObject({ ok: false })
  expect(await sell(`/bulk_settlement/update_settlement_confirm?id=${id}`)).toMatchObject({ ok: false, msg: '只有买家才能确认结算' })
  expect(await buy(`/bulk_settlement/update_settlement_confirm?id=${id}`)).toMatchObject({ ok: true })
  expect(await buy(`/bulk_settlement/update_settlement_confirm?id=${id}`), 'once only').toMatchObject({ ok: false })

  // The fees of 4.5 per ton add 288.9, so the buyer pays 39793.9 while the seller gets 39505.
  const paid = cent(price + 4.5 * 64.2)
  // The plan is still running, so the unpaid 56096.43 - 39793.9 = 16302.53 stays frozen.
  expect(await money()).toEqual({ buyer: cent(before.buyer - paid), frozen: cent(before.frozen + 56_096.43 - paid), seller: cent(before.seller + price) })
  // send_amount follows the tons sent, although the money follows those received. No load is open
  // any more, so nothing is locked.
  expect(await planOf(plan)).toMatchObject({ send_amount: 64.33, send_number: 2, lock_amount: 0, settlement_price: paid, residue_freeze_amount: cent(56_096.43 - paid) })

  // With every load settled, completing the plan releases the rest.
  await sell(`/bulk_purchase_plan/update_purchase_plan_completed?id=${plan}`)
  expect(await money()).toMatchObject({ buyer: cent(before.buyer - paid), frozen: before.frozen })
  const asSeller = await sell(`/bulk_purchase_plan/get_bulk_purchase_plan?id=${plan}`)
  expect([(await planOf(plan)).settlement_price, asSeller.data.settlement_price]).toEqual([paid, price])
})

describe('frozen money', () => {
  it('follows a new price only once the buyer agrees, and loads keep the price that they left with', async () => {
    // With the fees of 4.5, a ton costs 100 and the plan freezes 10000.
    const plan = await agreedPlan({ goods_price: '95.5', plan_amount: '100' })
    const { frozen } = await money()
    // The request carries the status and price that the seller last saw. The buyer has agreed
    // since, so it is refused instead of overwriting a running plan.
    expect(await sell('/bulk_purchase_plan/update_in_progress_plan', { id: plan, seller_plan_status: '待确认', goods_price: 96, plan_amount: 100 }), 'agreed meanwhile')
      .toMatchObject({ ok: false, msg: '发货计划已变为“进行中”，请核对后再修改' })
    await unloaded(plan, '40')
    const change = (goods_price: string, plan_amount: string) => sell('/bulk_purchase_plan/update_in_progress_plan', { id: plan, goods_price, plan_amount, remark: '' })
    // 95.50 is the same number as 95.5, so this is no change.
    expect(await change('95.50', '100'), 'nothing new').toMatchObject({ ok: false })
    expect(await change('100', '39.9')).toMatchObject({ ok: false, msg: '已发货40吨，计划吨数不能更少' })
    expect(await change('105.5', '100')).toMatchObject({ ok: true })
    // The buyer hasn't agreed to the new price yet, so the frozen money must not move.
    expect(await money()).toMatchObject({ frozen })
    // The 40 tons that have left stay at 100; the other 60 now cost 105.5 + 4.5 = 110.
    expect(await planOf(plan)).toMatchObject({ freeze_amount: 40 * 100 + 60 * 110, seller_plan_status: '进行中', buyer_plan_status: '待确认' })
    expect((await sell(`/bulk_purchase_plan/get_bulk_purchase_plan?id=${plan}`)).data, 'sums that add up').toMatchObject({ freeze_amount: 10_600, lock_amount: 4000, residue_freeze_amount: 6600 })
    // No truck may leave while the buyer's answer to the new price is open.
    expect(await sell('/bulk_purchase_detailed/add_bulk_purchase_detailed', { plan_id: plan, vehicle_plate_num: '蒙K12345', goods_deliver_amount: '1' })).toMatchObject({ ok: false })
    await buy(`/bulk_purchase_plan/update_purchase_plan_confirm_again?id=${plan}`)
    // Agreeing raises the frozen amount from 10000 to 10600.
    expect(await money()).toMatchObject({ frozen: frozen + 600 })
    // This is how the plan looked before the second agreement, with the buyer's confirmation still
    // pending.
    const old = { id: plan, seller_plan_status: '进行中', buyer_plan_status: '待确认', goods_price: 106, plan_amount: 100 }
    expect(await sell('/bulk_purchase_plan/update_in_progress_plan', old), 'agreed to once more').toMatchObject({ ok: false, msg: '买家已确认新的价格，请核对后再修改' })
    await change('90000000', '100')
    expect(await buy(`/bulk_purchase_plan/update_purchase_plan_confirm_again?id=${plan}`)).toMatchObject({ ok: false, msg: expect.stringContaining('余额不足') })
    // A confirmation that fails for lack of money must leave the amount agreed before frozen.
    expect(await money()).toMatchObject({ frozen: frozen + 600 })
  })

  it('stays frozen for the open loads of a completed plan, and is released completely once they are settled', async () => {
    const before = await money()
    const plan = await agreedPlan({ goods_price: '95.5', plan_amount: '100' })
    const load = await unloaded(plan, '40', '39')
    await sell(`/bulk_purchase_plan/update_purchase_plan_completed?id=${plan}`)
    // The 60 tons that never left are released; the open load stays covered by the tons sent, 40 ×
    // 100.
    expect(await money()).toMatchObject({ frozen: cent(before.frozen + 4000) })
    const { data } = await settle([load], 39 * 95.5)
    await buy(`/bulk_settlement/update_settlement_confirm?id=${data.id}`)
    // Settled by the 39 tons received, the load costs 3900, and the remaining 100 is released too.
    // The seller gets 39 × 95.5 = 3724.5; the fees make the difference.
    expect(await money()).toEqual({ buyer: cent(before.buyer - 3900), frozen: before.frozen, seller: cent(before.seller + 39 * 95.5) })
  })

  it('is the sum of what the sample plans need', async () => {
    const { results } = await buy('/bulk_purchase_plan/get_bulk_purchase_plan_page', { size: 50, param: [{ field: 'buyer_org_id', value: 2003 }] })
    // Only running plans are added up, each with what its open loads lock and what is left beside
    // them. The page size of 50 has to hold all the buyer's plans, or the sum falls short.
    const held = results.filter((plan: any) => plan.seller_plan_status === '进行中').reduce((sum: number, plan: any) => sum + plan.lock_amount + plan.residue_freeze_amount, 0)
    const { data } = await buy('/fund_account/get_fund_account')
    expect(cent(data.freeze_amount - held), 'the withdrawal under way').toBe(36_000)
  })
})

it('sends a rejected settlement again with fewer loads, and the dropped one can be settled again', async () => {
  // Settled by the tons sent, at a round price: 30 and 31 tons make 6100.
  const plan = await agreedPlan({ goods_price: '100', plan_amount: '90', goods_order_settlement_type: '按实发' })
  const [one, two] = [await unloaded(plan, '30'), await unloaded(plan, '31')]
  const { data: { id } } = await settle([one, two], 6100)
  await buy(`/bulk_settlement/update_settlement_reject?id=${id}`)
  // Resubmitting with only the second load sets the first one free, which the next settlement
  // depends on.
  expect(await sell('/bulk_settlement/update_reject_settlement', { id, ids: [two], seller_trade_actual_price: 3100, paid_reduce_price: 0, reason: '去掉一车', remark: '' })).toMatchObject({ ok: true })
  expect((await settle([one], 3000)).ok).toBe(true)
  const { data } = await buy(`/bulk_settlement/get_settlement_detail?id=${id}`)
  // settle_amount is 1 for the single load left, not a sum of money, and the buyer has to confirm
  // again.
  expect([data.bulkSettlement.settle_amount, data.bulkSettlement.buyer_confirm_status, data.detailed.map((load: any) => load.id)]).toEqual([1, '待确认', [two]])
  const log = await sell(`/bulk_operation_log/get_bulk_plan_log_list?id=${id}`)
  // The log lists the newest entry first.
  expect(log.data.map((entry: any) => entry.operate_type)).toEqual(['重新提交', '驳回结算', '提交结算'])
})

it('lets nobody see or move what is not theirs, and tells why a step is impossible', async () => {
  const contract = await signedContract()
  const { data } = await sell(`/bulk_contract/get_bulk_contract?id=${contract}`)
  // The tons are those the seller signed for, while the remark, buyer and fee are unchanged by
  // what the confirmation tried to send.
  expect(data, 'signing changes only what the seller may change').toMatchObject({ purchase_amount: 90.5, contract_remark: '水洗', buyer_org: '鄂尔多斯市禾嶂能源有限公司', seller_service_fee: 2, seller_contract_status: '进行中' })
  expect(await buy(`/bulk_contract/update_bulk_contract_completed?id=${contract}`)).toMatchObject({ ok: false, msg: '只有卖家才能完成' })
  expect(await sell(`/bulk_contract/update_bulk_contract_status_cancel?id=${contract}`)).toMatchObject({ ok: false, msg: '合同进行中，不能取消' })

  // Each of these sample records is open to the seller and closed to this buyer, on the very same
  // path.
  for (const [path, id] of [['bulk_contract/get_bulk_contract', 105], ['bulk_purchase_plan/get_bulk_purchase_plan', 6], ['bulk_purchase_detailed/get_bulk_purchase_detailed', 2300], ['bulk_settlement/get_settlement_detail', 360], ['bulk_operation_log/get_bulk_plan_log_list', 6]]) {
    expect(await sell(`/${path}?id=${id}`), String(path)).toMatchObject({ ok: true })
    expect(await buy(`/${path}?id=${id}`), String(path)).toMatchObject({ ok: false })
  }
  expect(await sell('/bulk_purchase_plan/update_purchase_plan_confirm?id=5')).toMatchObject({ ok: false, msg: '只有买家才能确认' })
  // A contract can't be completed while one of its delivery plans is unfinished.
  expect(await sell('/bulk_contract/update_bulk_contract_completed?id=103')).toMatchObject({ ok: false, msg: expect.stringContaining('未结束的发货计划') })
  expect(await planOf(8), 'nothing was ever frozen for it').toMatchObject({ buyer_plan_status: '已取消', freeze_amount: 0 })
})

it('counts under each tab what its list holds, for both sides', async () => {
  for (const [kind, status, ask, side] of [
    ['bulk_contract', 'contract', buy, { buyer_org_id: 2003 }],
    ['bulk_contract', 'contract', sell, { seller_org_id: 5001 }],
    ['bulk_purchase_plan', 'plan', buy, { buyer_org_id: 2003 }],
    ['bulk_purchase_plan', 'plan', sell, { seller_org_id: 5001 }],
  ] as const) {
    // Whose tabs are counted follows from the filter field, and the name goes into both the path
    // and the status field, such as buyer_plan_status.
    const who = 'buyer_org_id' in side ? 'buyer' : 'seller'
    const { data } = await ask(`/${kind}/get_${who}_${kind}_subscript`, { ...side, key_word: '', price_type: '两票' })
    for (const [tab, key] of Object.entries({ 待签约: 'PendingSign', 待确认: 'PendingConfirm', 进行中: 'InProgress', 已完成: 'Completed', 已取消: 'Cancelled' })) {
      // The list is filtered by the same side and status as the tab, so its count has to equal the
      // number on the tab.
      const { count } = await ask(`/${kind}/get_${kind}_page`, { param: [...Object.entries(side).map(([field, value]) => ({ field, value })), { field: `${who}_${status}_status`, value: tab }] })
      expect(data[key], `${who} ${kind} ${tab}`).toBe(count)
    }
  }
})

it('can be completed with the controls alone', async () => {
  await act('大宗合同', 108, '卖家签约')
  await act('大宗合同', 108, '卖家提交发货计划', '60')
  // Takes the last record of a collection, so it relies on new ones being added at the end. Names
  // contain spaces and have to be encoded for the path.
  const newest = async (name: string) => (await send(`/control/records/${encodeURIComponent(name)}`)).at(-1)
  const plan = await newest('delivery plans')
  await act('大宗发货计划', plan.id, '买家确认')
  // Each step creates the record that a later one looks up, so the order matters: loading before
  // unloading, and unloading before the settlement.
  await act('大宗发货计划', plan.id, '卖家装货')
  await act('大宗运单', (await newest('bulk loads')).id, '买家卸货', '32.9')
  await act('大宗发货计划', plan.id, '卖家提交结算')
  expect(await act('大宗结算单', (await newest('bulk settlements')).id, '买家确认结算')).toMatchObject({ ok: true, row: { state: '已结算/已确认' } })
})
