import { expect, it } from 'vitest'
import { canReapplyStatement, describeRequest, findRequestProblem, invoiceStatusText, requestIdOf, safeHttpUrl, statementCreateText } from './statement'

it.each([
  [{ pending: '', reapplies: false }, 'new', '确认申请开票'],
  [{ pending: 'old', reapplies: false }, 'old', '沿原申请号核实提交'],
  [{ pending: '', reapplies: true }, 'new', '提交新的结算单申请'],
])('sends %o under the number "%s"', (identity, id, button) => {
  expect(requestIdOf(identity, () => 'new')).toBe(id)
  expect(describeRequest(identity, 3)).toMatchObject({ button, text: expect.stringContaining('已选3张运单') })
})

const request = { clientRequestId: 'a', trafficOrderIds: ['1', '2'], bankName: '蒙原银行', bankAccount: '6200990100' }

it('reports what the platform would refuse', () => {
  const trips = '请选择 1～1000 张可申请开票的运单'
  expect([
    {},
    { trafficOrderIds: [] },
    { trafficOrderIds: ['1', '1'] },
    { trafficOrderIds: Array.from({ length: 1001 }, (_, i) => String(i)) },
    { bankName: '' },
    { bankName: '行'.repeat(51), bankAccount: '' },
    { bankAccount: '62\t00' },
  ].map(change => findRequestProblem({ ...request, ...change })?.message))
    .toEqual([undefined, trips, trips, trips, '请核对开户银行（最多50字）', '请核对开户银行（最多50字）', '请核对对公账号（最多50字）'])
})

it('lets a request be submitted again only if it was rejected and no invoice was issued', () => {
  const rejected = { createState: 'ACCEPTED', confirmStatus: 'REJECTED', invoicePresence: 'NONE', withdrawState: 'NOT_SUBMITTED' }
  expect([{}, { invoices: [] }, { invoices: [{}] }, { conflict: true }, { createState: 'UNKNOWN' }, { confirmStatus: 'PASSED' }, { invoicePresence: undefined }, { withdrawState: 'PENDING' }]
    .map(change => canReapplyStatement({ ...rejected, ...change }))).toEqual([true, true, false, false, false, false, false, false])
})

it('accepts only http(s) URLs', () => {
  const safe = ['https://a.example/b.png', 'HTTP://a.example/b']
  expect([...safe, 'https://', 'ftp://a.example/b', 'https://a.example/b c', 'https://a.example/b\n', 'javascript:alert(1)', undefined].map(safeHttpUrl))
    .toEqual([...safe, '', '', '', '', '', ''])
})

it('describes the status of a request', () => {
  expect([{ conflict: true, createState: 'ACCEPTED' }, { createState: 'ACCEPTED' }, {}].map(statementCreateText)).toEqual(['结果有冲突，请联系平台核实', '申请已受理', '申请状态待核实'])
  expect([{ invoiceStatus: 'INVOICED' }, { invoiceStatus: 'LATER' }, {}].map(invoiceStatusText)).toEqual(['已开票', '', ''])
})
