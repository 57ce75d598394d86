import type { StatementRequest } from '@/api/freight-network'
import type { EligibleWaybill, InvoiceStatement } from '@/api/records/freight-network'
import { dayOf } from '../../clock'
import { control } from '../../control'
import { pictures } from '../../drawings'
import { invoice } from '../../drawings/documents'
import { moneyText, sum } from '../../money'
import { outcomes } from '../../outcomes'
import { answer, post, refuse } from '../../portal'
import type { UserCall } from '../../portal'
import { paginate } from '../../query'
import { Random } from '../../random'
import { collection, now } from '../../records'
import { addressOf, companies } from '../accounts/companies'
import { users } from '../accounts/users'
import { ageOf, isPaid, ownTrips, pastDecision, paymentOf, platformDelays, platformNumber, trips } from './trips'
import type { Decision, Trip } from './trips'

/** A shipper's request for the invoices of paid trips. */
interface Statement {
  id: number
  company_id: number
  user_id: number
  /** The app's id for the request, by which a repeated request is recognised. */
  request: string
  trip_ids: number[]
  bankName: string
  bankAccount: string
  created: number
  /** Whether the carriers' platform accepts the request. */
  creating: Decision
  /** Whether the platform's staff confirm the amount; then the invoices follow. */
  confirming: Decision
}

const statements = collection<Statement>('invoice statements', () => {
  const paid = trips.where(trip => trip.cargo.id === 7105 && isPaid(trip)).map(({ id }) => id)
  const company = { company_id: 2003, user_id: 1003, bankName: '蒙原银行东胜支行', bankAccount: '6200990100003100' }
  const at = (daysAgo: number) => now().getTime() - daysAgo * 24 * 3_600_000
  return [
    { ...company, id: 73001, request: 'first', trip_ids: paid.slice(0, 3), created: at(25), creating: pastDecision(), confirming: pastDecision() },
    { ...company, id: 73002, request: 'second', trip_ids: paid.slice(3), created: at(3), creating: pastDecision(), confirming: pastDecision('拒绝', '对公账号与开户银行不一致，请核对后重新申请') },
  ]
})

const outcomeOf = outcomes('开票', { 受理: ['通过', '拒绝', '没有结果'], 结算确认: ['通过', '拒绝'] })

const minute = 60_000

/** How long after the request the review begins and ends, and the invoices are there, in milliseconds. */
const steps = { reviewBegins: 1 * minute, reviewEnds: 3 * minute, invoiced: 10 * minute }

function createStateOf({ creating }: Statement) {
  if (creating.outcome === '没有结果')
    return 'UNKNOWN'
  return ageOf(creating) < platformDelays.received ? 'PENDING' : creating.outcome === '拒绝' ? 'REJECTED' : 'ACCEPTED'
}

function invoiceStatusOf(statement: Statement) {
  if (createStateOf(statement) !== 'ACCEPTED')
    return undefined
  const age = ageOf(statement.confirming)
  if (age < steps.reviewBegins)
    return 'WAITING_REVIEW'
  if (age < steps.reviewEnds)
    return 'REVIEWING'
  return statement.confirming.outcome === '拒绝' ? 'REVIEW_FAILED' : age < steps.invoiced ? 'WAITING_INVOICE' : 'INVOICED'
}

/** Whether a request has failed. Its trips can then be part of another one. */
const isOver = (statement: Statement) => createStateOf(statement) === 'REJECTED' || invoiceStatusOf(statement) === 'REVIEW_FAILED'

const statementOf = ({ id }: Trip) => statements.all().reverse().find(one => one.trip_ids.includes(id))

const invoiceable = ({ company }: UserCall) => ownTrips(company).filter(trip => trip.cargo.channel === 'ZUR' && isPaid(trip))

const isOccupied = (trip: Trip) => {
  const statement = statementOf(trip)
  return statement !== undefined && !isOver(statement)
}

const numberOf = ({ id, created }: Statement) => `JS${dayOf(new Date(created)).replaceAll('-', '')}${id}`

const tripsOf = ({ trip_ids }: Statement) => trip_ids.map(id => trips.get(id)!)

pictures.set('invoice', invoice)

function show(statement: Statement, origin: string): InvoiceStatement {
  const company = companies.get(statement.company_id)!
  const random = new Random(`statement ${statement.id}`)
  const user = users.get(statement.user_id)!
  const invoiceStatus = invoiceStatusOf(statement)
  const isRefused = invoiceStatus === 'REVIEW_FAILED'
  const isInvoiced = invoiceStatus === 'INVOICED'
  const receiver = { receiverName: user.name, receiverMobile: user.phone, receiverAddress: addressOf(company) }
  const amount = moneyText(sum(tripsOf(statement), trip => paymentOf(trip).expectedAmount))
  const [serialId, no] = [`15000${random.digits(7)}`, random.digits(8)]
  return {
    id: String(statement.id),
    no: numberOf(statement),
    createState: createStateOf(statement),
    conflict: false,
    confirmStatus: isRefused ? 'REJECTED' : ['WAITING_INVOICE', 'INVOICED'].includes(invoiceStatus!) ? 'PASSED' : 'WAITING',
    invoicePresence: isInvoiced ? 'ALL' : 'NONE',
    withdrawState: 'NOT_SUBMITTED',
    invoiceStatus,
    receiver: {
      customerName: company.company_name,
      taxId: company.enterprise_unified_code,
      address: addressOf(company),
      mobile: company.phone,
      bankName: statement.bankName,
      bankAccount: statement.bankAccount,
    },
    trafficOrderIds: statement.trip_ids.map(String),
    rejectReason: isRefused ? statement.confirming.why : undefined,
    operations: createStateOf(statement) === 'REJECTED' ? [{ failureReason: statement.creating.why ?? '平台未受理该申请，请核对资料后重新申请' }] : [],
    applicant: user.name,
    userName: user.name,
    ...receiver,
    confirmations: ['WAITING_INVOICE', 'INVOICED', 'REVIEW_FAILED'].includes(invoiceStatus!)
      ? [{ isPass: isRefused ? 0 : 1, applyState: 'APPLIED', auditor: 'Dravonet结算中心', rejectReason: isRefused ? statement.confirming.why : undefined }]
      : [],
    invoices: isInvoiced
      ? [{ no, serialId, invoiceDate: dayOf(new Date(Math.max(statement.created, statement.confirming.asked))), amount, evidence: `${origin}/sample/media/invoice/${serialId}/${no}/${amount}/${encodeURIComponent(company.company_name)}.png` }]
      : [],
    attachments: isInvoiced ? [`${origin}/sample/media/invoice/${serialId}/${no}/${amount}/${encodeURIComponent(company.company_name)}.png`] : [],
    invoiceNotifications: isInvoiced ? [{ applyState: 'APPLIED', creator: 'Dravonet开票中心', invoices: [{ serialId, no }], ...receiver }] : [],
  }
}

const originOf = ({ request }: UserCall) => request ? new URL(request.url).origin : ''

/** These lists have their own names for the page, the search text and the total. */
function list<Row>(rows: Row[], { body }: UserCall, textsOf: (row: Row) => (string | undefined)[], showRow: (row: Row) => unknown) {
  const words = String(body.keyword ?? '')
  const found = rows.filter(row => textsOf(row).some(text => text?.includes(words)))
  return answer({ records: paginate(found, { page: body.pageNo, size: body.pageSize }).map(showRow), total: found.length })
}

post('/zur-owner/statement/eligible-waybills', call =>
  list(invoiceable(call).reverse(), call, trip => [platformNumber(trip)], (trip): EligibleWaybill => ({
    id: String(trip.id),
    no: platformNumber(trip)!,
    occupied: isOccupied(trip),
    invoiceStatus: statementOf(trip) && invoiceStatusOf(statementOf(trip)!),
  })))

const ownStatements = ({ company }: UserCall) => statements.where(({ company_id }) => company_id === company?.id)

post('/zur-owner/statement/page', call =>
  list(ownStatements(call).reverse(), call, one => [numberOf(one), ...tripsOf(one).map(platformNumber)], one => show(one, originOf(call))))

post('/zur-owner/statement/result', (call) => {
  const { id, clientRequestId } = call.body
  const found = ownStatements(call).find(one => id ? String(one.id) === String(id) : one.request === clientRequestId)
  return found ? answer(show(found, originOf(call))) : refuse('原申请结果暂未查到，请继续刷新或联系平台核实，请勿重复申请')
})

post('/zur-owner/statement/prepare-reapply', (call) => {
  const found = ownStatements(call).find(({ id }) => String(id) === String(call.body.id))
  return found && invoiceStatusOf(found) === 'REVIEW_FAILED' && !tripsOf(found).some(isOccupied)
    ? answer(show(found, originOf(call)))
    : refuse('该结算单当前不可重新申请')
})

post('/zur-owner/statement/create', (call) => {
  const { clientRequestId, trafficOrderIds, bankName, bankAccount } = call.body as StatementRequest
  const known = ownStatements(call).find(({ request }) => request === clientRequestId)
  if (known)
    return answer({ id: String(known.id), createState: createStateOf(known) }, '申请已提交')
  const ids = Array.isArray(trafficOrderIds) ? trafficOrderIds.map(String) : []
  const chosen = invoiceable(call).filter(({ id }) => ids.includes(String(id)))
  if (!clientRequestId || !ids.length || ids.length > 1000 || chosen.length !== ids.length)
    return refuse('所选运单不能申请开票，请重新选择')
  if (chosen.some(isOccupied))
    return refuse('所选运单已申请开票，请重新选择')
  if (!bankName?.trim() || !/^\d{8,30}$/.test(bankAccount))
    return refuse('请核对开户银行和对公账号')
  const time = now().getTime()
  const added = statements.add({
    company_id: call.company!.id,
    user_id: call.user.id,
    request: clientRequestId,
    trip_ids: chosen.map(({ id }) => id),
    bankName,
    bankAccount,
    created: time,
    creating: { asked: time, outcome: outcomeOf('受理') },
    confirming: { asked: time, outcome: outcomeOf('结算确认'), why: '结算金额与平台记录不一致，请核对运单后重新申请' },
  })
  return answer({ id: String(added.id), createState: createStateOf(added) }, '申请已提交')
})

const isOpen = (one: Statement) => !['INVOICED', 'REVIEW_FAILED'].includes(invoiceStatusOf(one)!) && createStateOf(one) !== 'REJECTED'

control('开票申请', {
  rows: () => statements.all(),
  title: one => `${numberOf(one)}，${one.trip_ids.length}张运单`,
  state: one => [createStateOf(one), invoiceStatusOf(one)].filter(Boolean).join('，'),
  actions: {
    开出发票: { when: isOpen, run: one => Object.assign(one, { creating: pastDecision(), confirming: pastDecision() }) },
    驳回: { when: isOpen, question: '驳回原因', run: (one, why) => Object.assign(one, { creating: pastDecision(), confirming: pastDecision('拒绝', why) }) },
    不受理: { when: isOpen, question: '原因', run: (one, why) => one.creating = pastDecision('拒绝', why) },
  },
})
