/*
 * Checks the life of a trip across the shipping endpoints: signing, preview, payment, result and
 * the lists that show it. Each test creates its trips directly with functions from trips.ts, then
 * acts as a company through ask and moves the clock with later, because the status of a trip
 * depends on how long ago a decision was asked for. Each test runs in a world with its own name.
 * The imports of settlement and statements bring in no names; they are there for what loading them
 * does.
 */
import { expect, it } from 'vitest'
import { findEndpoint } from '../../portal'
import { inWorld, now, setClock } from '../../records'
import { companies } from '../accounts/companies'
import { users } from '../accounts/users'
import './settlement'
import { firstCargo } from './cargo'
import { load, pastDecision, payFor, takeCargo, unload } from './trips'
import './statements'
import { recharges } from './wallets'

/**
 * Runs the endpoint's handler directly with a ready user and company. The user is 1003 in each
 * call, so only the company changes when a test acts for somebody else.
 */
const ask = async (path: string, body: object, company = 2003): Promise<any> =>
  findEndpoint('POST', path)!.endpoint.run({ body, query: {}, user: users.get(1003), company: companies.get(company) })

/**
 * Counts from the current clock, so calls add up: two calls with 15 put the clock 30 seconds
 * ahead.
 */
const later = (seconds: number) => setClock(new Date(now().getTime() + seconds * 1000))

/** An unloaded trip of a cargo that has no sample trips. */
function unloadedTrip() {
  // The sample list in trips.ts has no entry for cargo 7104. The two weights differ, so an amount
  // shows which of them was used.
  const trip = takeCargo(firstCargo(now().getTime()).find(({ id }) => id === 7104)!)
  load(trip, 33.2)
  unload(trip, 33.1)
  return trip
}

/**
 * Joins the traffic status, each settlement status whose list holds the trip, and the two waybill
 * lists into one text. A trip that shows up under two settlement statuses would therefore give
 * both and fail the comparison.
 */
async function seenEverywhere(id: number) {
  // Compares ids as text, so it doesn't matter whether a list gives them as numbers or strings.
  const row = (rows: any[]) => rows.some(one => String(one.id) === String(id))
  const statuses = ['待签收', '审核中', '待支付', '支付中', '支付成功']
  const lists = await Promise.all(statuses.map(async (status) => {
    const { data } = await ask('/transport_order/zur/settlement/orders/page', { page: 1, size: 100, param: [{ field: 'status', value: status }] })
    // A row may be a group with its trips in transportTrafficList or a trip itself; flatMap brings
    // both to one level.
    return row(data.results.flatMap((one: any) => one.transportTrafficList ?? one)) && status
  }))
  const unsigned = await ask('/zur-owner/waybill/v2/unsigned-page', { page: 1, size: 100 })
  // A single page of 100 rows is read. If the trip weren't on it, reading traffic_status below
  // would throw.
  const trips = await ask('/transport_order/get_transport_traffic_page', { page: 1, size: 100 })
  const eligible = await ask('/zur-owner/statement/eligible-waybills', { pageNo: 1, pageSize: 100 })
  return [
    trips.results.find((one: any) => one.id === id).traffic_status,
    ...lists.filter(Boolean),
    row(unsigned.data.results) && 'unsigned',
    row(eligible.data.records) && 'to be invoiced',
  ].filter(Boolean).join(', ')
}

it('shows one trip in all lists as it moves on', () => inWorld('trip', async () => {
  const { id } = unloadedTrip()
  expect(await seenEverywhere(id)).toBe('已卸货, 待签收, unsigned')
  await ask('/zur-owner/waybill/sign', { id })
  expect(await seenEverywhere(id)).toBe('结算中, 审核中, unsigned')
  // 15 seconds is more than platformDelays.done, 10 seconds, after which a decision counts as
  // settled.
  later(15)
  expect(await seenEverywhere(id)).toBe('结算中, 待支付')
  const preview = await ask('/zur-owner/waybill/v2/pay-preview', { transportOrderId: '7104', ids: [String(id)] })
  // The freight is 5256.28. The fee of 304.864 is rounded to 304.86 before the two are added.
  expect(preview.data).toMatchObject({ code: 'READY', totalAmount: '5561.14' }) // 33.1 t × 158.80, and 5.8 %
  await ask('/zur-owner/waybill/v2/pay', { transportOrderId: '7104', confirmationId: 'one', items: preview.data.items })
  expect(await seenEverywhere(id)).toBe('结算中, 支付中')
  later(15)
  expect(await seenEverywhere(id)).toBe('已完成, 支付成功, to be invoiced')
}))

it('takes no money for amounts that changed, nor twice for the same confirmation', () => inWorld('money', async () => {
  const [first, second] = [unloadedTrip(), unloadedTrip()]
  await Promise.all([first, second].map(({ id }) => ask('/zur-owner/waybill/sign', { id })))
  later(15)
  const ids = [first, second].map(({ id }) => String(id))
  const { data: { items } } = await ask('/zur-owner/waybill/v2/pay-preview', { transportOrderId: '7104', ids })
  const pay = () => ask('/zur-owner/waybill/v2/pay', { transportOrderId: '7104', confirmationId: 'two', items })
  // Stands for a change to one trip after the preview. The whole payment must be refused, so the
  // first trip, which didn't change, stays unpaid too.
  second.revision++
  expect(await pay()).toMatchObject({ ok: false, data: { code: 'CONDITION_CHANGED' } })
  expect(first.payment).toBeUndefined()
  // Restores the revision that the preview saw, so the same items are accepted.
  second.revision--
  expect(await pay()).toMatchObject({ ok: true })
  const { serial } = first.payment!
  // payFor has raised the revisions by now, so these items are out of date. The call can only
  // succeed because its confirmationId is already known.
  expect(await pay()).toMatchObject({ ok: true })
  expect(first.payment!.serial).toBe(serial)
}))

it('pays nothing that the wallet doesn\'t cover', () => inWorld('poor', async () => {
  const { id } = unloadedTrip()
  await ask('/zur-owner/waybill/sign', { id })
  later(15)
  const preview = () => ask('/zur-owner/waybill/v2/pay-preview', { transportOrderId: '7104', ids: [String(id)] })
  expect(await preview()).toMatchObject({ ok: true })
  // The balance is calculated from the recharges, so removing them is enough. The sample
  // withdrawal of 15,000 that was paid out then puts it below zero.
  recharges.all().forEach(one => recharges.remove(one.id))
  expect(await preview()).toMatchObject({ ok: false, msg: expect.stringContaining('余额不足'), data: { code: 'NOT_ELIGIBLE' } })
}))

it('lets a trip be paid again if its payment never arrived, and refuses a payment that arrives too late', () => inWorld('lost', async () => {
  const { id } = unloadedTrip()
  await ask('/zur-owner/waybill/sign', { id })
  later(15)
  const about = { transportOrderId: '7104', ids: [String(id)] }
  const { data: { items } } = await ask('/zur-owner/waybill/v2/pay-preview', about)
  const result = async () => (await ask('/zur-owner/waybill/v2/pay-results', about)).data.items[0]
  expect(await result()).toMatchObject({ effectivePayStatus: '待支付' })
  // Goes past platformDelays.forgotten, which is 120 seconds.
  later(130)
  expect(await result()).toMatchObject({ effectivePayStatus: '支付失败', status: 'NOT_SUBMITTED', canPay: true })
  // The items from the old preview are refused although canPay is true: paying again takes a new
  // preview.
  expect(await ask('/zur-owner/waybill/v2/pay', { transportOrderId: '7104', confirmationId: 'three', items })).toMatchObject({ ok: false, data: { code: 'CONDITION_CHANGED' } })
}))

it('doesn\'t report an earlier failure while a new payment may still arrive', () => inWorld('again', async () => {
  const trip = unloadedTrip()
  await ask('/zur-owner/waybill/sign', { id: trip.id })
  // Records a refused payment without the endpoint. pastDecision dates it to 0, so it is settled
  // at once, and settlementStatusOf looks at the payment before the signing, so the test needn't
  // wait for the audit.
  payFor(trip, pastDecision('拒绝'))
  const about = { transportOrderId: '7104', ids: [String(trip.id)] }
  const result = async () => (await ask('/zur-owner/waybill/v2/pay-results', about)).data.items[0]
  expect(await result()).toMatchObject({ effectivePayStatus: '支付失败', status: 'FAILED' })
  // Besides giving the items, opening the preview hides the earlier failure for as long as a new
  // payment may arrive.
  const { data: { items } } = await ask('/zur-owner/waybill/v2/pay-preview', about)
  expect(await result()).toMatchObject({ effectivePayStatus: '待支付' })
  later(130)
  // The refused payment is still on record, so the status returns to FAILED, not to NOT_SUBMITTED
  // as for a trip that never had a payment.
  expect(await result()).toMatchObject({ effectivePayStatus: '支付失败', status: 'FAILED', canPay: true })
  expect(await ask('/zur-owner/waybill/v2/pay', { transportOrderId: '7104', confirmationId: 'four', items })).toMatchObject({ ok: false })
}))

it('lets no other company change a trip', () => inWorld('others', async () => {
  const { id } = unloadedTrip()
  // The first test shows that company 2003 can sign such a trip, so here the refusal of signing
  // comes from the other company. The path is given to expect as the message, to tell which call
  // failed.
  for (const path of ['/zur-owner/waybill/sign', '/zur-owner/waybill/cancel', '/transport_order/channel_traffic_transport'])
    expect(await ask(path, { id, reason: '不走了' }, 2004), path).toMatchObject({ ok: false })
}))
