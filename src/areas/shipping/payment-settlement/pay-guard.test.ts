/*
 * Checks the rules that keep a trip from being paid twice, using plain data and no network. The
 * tests follow a payment in order: restoring stored trips, validating the preview, locking,
 * applying the answer, then reading results until the payment has provably ended. Guards are
 * passed from one function to the next, and each call returns a new one, so a guard such as `sent`
 * can serve several cases.
 */
import { describe, expect, it } from 'vitest'
import type { ZurPayment } from '@/api/records/freight-network'
import { applyAnswer, applyResults, correct, endText, findUnreliable, idsToAsk, idsToStore, isStillOpen, lock, readPreview, readResults, restoreGuard } from './pay-guard'

const ok = <Data>(data: Data) => ({ ok: true, msg: '', data })
const refused = <Data>(data: Data) => ({ ok: false, msg: '', data })
const offer = (id: string, more: ZurPayment = {}): ZurPayment => ({ id, canPay: true, revision: 'r1', expectedAmount: '10.10', ...more })

it('restores the trips of an earlier visit, and ignores damaged entries', () => {
  // Entries are dropped one by one: from the second list, the number 8 and the id of 65 characters
  // go, as ids must be strings of at most 64. Anything but an array restores nothing.
  expect([['7', '8'], ['7', 8, 'x'.repeat(65)], '7', undefined, { 7: true }].map(stored => restoreGuard(stored).pending))
    .toEqual([['7', '8'], ['7'], [], [], []])
})

describe('a payment preview', () => {
  const items = [offer('1'), offer('2', { expectedAmount: '0.20' })]
  const data = { code: 'READY', items, totalAmount: '10.30' }
  // Apart from the missing content, each invalid row changes one thing and keeps the rest
  // plausible. The trip named twice, for instance, comes with the matching total 20.20, so only
  // the check of the ids can refuse it.
  it.each([
    ['is valid', ok(data), true],
    ['was refused', refused(data), false],
    ['has no content', ok(undefined), false],
    ['isn\'t ready', ok({ ...data, code: 'NOT_ELIGIBLE' }), false],
    ['writes its total with one decimal', ok({ ...data, totalAmount: '10.3' }), false],
    ['doesn\'t add up', ok({ ...data, totalAmount: '10.31' }), false],
    ['lacks a trip', ok({ ...data, items: [items[0]!], totalAmount: '10.10' }), false],
    ['names a trip twice', ok({ ...data, items: [items[0]!, items[0]!], totalAmount: '20.20' }), false],
    ['names another trip', ok({ ...data, items: [items[0]!, offer('3', { expectedAmount: '0.20' })] }), false],
    ['holds a trip that can\'t be paid', ok({ ...data, items: [items[0]!, { ...items[1]!, canPay: false }] }), false],
    ['has no revision', ok({ ...data, items: [items[0]!, { ...items[1]!, revision: '' }] }), false],
  ])('%s', (_, answer, isValid) => expect(Boolean(readPreview(['1', '2'], answer))).toBe(isValid))
})

describe('a payment', () => {
  // Trip 1 is both restored and paid again, so it moves from the restored trips to those sent on
  // this visit, while 0 stays restored.
  const sent = lock(restoreGuard(['0', '1']), [offer('1'), offer('2')])

  it('locks its trips before it is sent', () => {
    expect(sent).toMatchObject({ pending: ['0', '1', '2'], restored: ['0'], generation: 1, known: { 1: { canPay: false, status: 'RESULT_UNKNOWN' } } })
  })

  // Unlocking takes both a failed response and one of the listed codes. Trip 0 stays pending in
  // every row, since the answer concerns only trips 1 and 2.
  it.each([
    ['accepted', ok({ code: 'ACCEPTED' }), ['0', '1', '2'], false],
    ['refused for changed amounts', refused({ code: 'CONDITION_CHANGED' }), ['0'], true],
    ['refused as a whole', refused({ code: 'NOT_ELIGIBLE' }), ['0'], true],
    ['refused with a code that doesn\'t prove that nothing was paid', refused({ code: 'BUSY' }), ['0', '1', '2'], false],
    ['refused without content', refused(undefined), ['0', '1', '2'], false],
    ['accepted, although with the code of a refusal', ok({ code: 'CONDITION_CHANGED' }), ['0', '1', '2'], false],
  ])('%s', (_, answer, pending, isRefused) => {
    const updated = applyAnswer(sent, ['1', '2'], answer)
    expect([updated.guard.pending, updated.isRefused]).toEqual([pending, isRefused])
  })
})

it('keeps what a later visit has stored when a response arrives late', () => {
  const sent = lock(restoreGuard(), [offer('1')])
  const [accepted, refusal] = [ok({ code: 'ACCEPTED' }), refused({ code: 'NOT_ELIGIBLE' })].map(answer => applyAnswer(sent, ['1'], answer).guard)
  // Only the difference between two guards is applied to what is stored. Locking adds 1 to the
  // empty list, acceptance changes nothing, and the refusal removes 1 but leaves 2, which this
  // guard doesn't know.
  expect([idsToStore([], restoreGuard(), sent), idsToStore(['1', '2'], sent, accepted!), idsToStore(['1', '2'], sent, refusal!)]).toEqual([['1'], ['1', '2'], ['2']])
})

describe('results', () => {
  it('count only if they contain exactly the requested trips', () => {
    // In order: a trip is missing, one is repeated, one is foreign, the response failed, the items
    // are missing, and there is no data at all.
    const answers = [ok({ items: [offer('1')] }), ok({ items: [offer('1'), offer('1')] }), ok({ items: [offer('1'), offer('3')] }), refused({ items: [offer('1'), offer('2')] }), ok({}), ok(undefined)]
    expect(answers.map(answer => readResults(['1', '2'], answer))).toEqual(answers.map(() => undefined))
  })

  // Locked and open are separate answers. A failure with status UNKNOWN keeps the lock, yet isn't
  // open, because only the effective status 支付中 counts as running.
  it.each<[string, ZurPayment, locked: boolean, open: boolean]>([
    ['failed', { canPay: true, effectivePayStatus: '支付失败', status: 'FAILED' }, false, false],
    ['never arrived', { canPay: true, effectivePayStatus: '支付失败', status: 'NOT_SUBMITTED' }, false, false],
    ['failed, but is still being checked', { canPay: true, effectivePayStatus: '支付失败', status: 'UNKNOWN' }, true, false],
    ['succeeded', { canPay: false, effectivePayStatus: '支付成功', status: 'SUCCEEDED' }, false, false],
    ['is running', { canPay: false, effectivePayStatus: '支付中', status: 'PENDING' }, true, true],
    ['could be paid again, which proves nothing', { canPay: true, effectivePayStatus: '待支付', status: 'NOT_SUBMITTED' }, true, true],
  ])('unlock a trip only if its payment has provably ended: %s', (_, result, locked, open) => {
    const guard = lock(restoreGuard(), [offer('1')])
    // In the last row, readResults turns the payable trip into a running one with an unknown
    // result, which is why it stays locked and open.
    const items = readResults(idsToAsk(guard), ok({ items: [{ id: '1', ...result }] }))!
    expect([applyResults(guard, items).pending.includes('1'), isStillOpen(items)]).toEqual([locked, open])
  })

  it('report the end of a payment only once it is proven, however long that takes', () => {
    const result = (id: string, effectivePayStatus?: ZurPayment['effectivePayStatus'], more: ZurPayment = {}) => ({ id, canPay: false, effectivePayStatus, ...more })
    let guard = applyResults(restoreGuard(), [result('1', '支付中'), result('2', '支付中')])
    // The first two rounds prove nothing: a success that can still be paid, or a failure with
    // status UNKNOWN, doesn't count as an end. The third ends both payments, and the fourth is
    // silent because they are no longer known as running.
    const texts = [
      [result('1'), result('2', '待支付')],
      [result('1', '支付成功', { canPay: true }), result('2', '支付失败', { status: 'UNKNOWN' })],
      [result('1', '支付成功'), result('2', '支付失败', { status: 'FAILED' })],
      [result('1', '支付成功'), result('2', '支付失败', { status: 'FAILED' })],
    ].map((items) => {
      // The text has to be made before the results are applied, since it compares them with the
      // earlier state in the guard.
      const text = endText(guard, items)
      guard = applyResults(guard, items)
      return text
    })
    expect(texts).toEqual([undefined, undefined, '1单支付成功，1单支付失败', undefined])
  })

  it('that know of no payment are corrected by the list', () => {
    const noPayment = { id: '1', canPay: false, status: 'NOT_SUBMITTED', code: 'NOT_ELIGIBLE', effectivePayStatus: '待支付' }
    const failed = { id: '1', canPay: true, status: 'FAILED', effectivePayStatus: '支付失败' }
    const waybill = { id: 1, paymentChannel: 'ZUR' as const, zurPayment: failed }
    const restored = restoreGuard(['1'])
    // Locking removes the trip from the restored ones. For a payment sent on this visit, a result
    // without a payment isn't handed to the list for correction.
    expect(findUnreliable(lock(restored, [offer('1')]), [noPayment]), 'sent on this visit').toEqual([])
    expect(findUnreliable(restored, [{ ...noPayment, payment: {} }]), 'a payment exists').toEqual([])
    const unreliable = findUnreliable(restored, [noPayment])
    // The result is matched by object identity, so the same noPayment object has to be passed both
    // times. The list's numeric id 1 is compared as text.
    expect(correct([noPayment], unreliable, [waybill])).toEqual([failed])
    // A listed failure replaces the result only if the trip can be paid again and its channel is
    // ZUR.
    expect(correct([noPayment], unreliable, [{ ...waybill, zurPayment: { ...failed, canPay: false } }])).toEqual([noPayment])
    expect(correct([noPayment], unreliable, [{ ...waybill, paymentChannel: 'LEGACY' }])).toEqual([noPayment])
  })
})
