import type { StatementRequest } from '@/api/freight-network'
import type { InvoiceStatement, StatementReceiver } from '@/api/records/freight-network'
import type { Problem } from '@/platform/problems'

declare module '@/platform/storage' {
  interface StoredValues {
    /**
     * Per user: the number of an invoice request whose result isn't known yet. It is stored before the request is sent,
     * and removed once the request has been found by this number.
     */
    [key: `zurStatementPending:${string}`]: string | undefined
  }
}

export const statementPendingKey = (userId: string) => `zurStatementPending:${userId}` as const

/** Details of the company that receives the invoices. Shippers fill in only the bank fields. */
export const statementFieldRules = [
  { key: 'customerName', label: '受票公司名称', max: 50 },
  { key: 'taxId', label: '税号', max: 20 },
  { key: 'address', label: '公司地址', max: 100 },
  { key: 'mobile', label: '联系电话', max: 20 },
  { key: 'bankName', label: '开户银行', max: 50 },
  { key: 'bankAccount', label: '对公账号', max: 50 },
] as const satisfies { key: keyof StatementReceiver; label: string; max: number }[]

export const bankFields = statementFieldRules.filter(({ key }) => key === 'bankName' || key === 'bankAccount') as { key: 'bankName' | 'bankAccount'; label: string; max: number }[]

const invoiceStatusTexts: Record<string, string> = {
  WAITING_REVIEW: '待审核',
  REVIEWING: '审核中',
  REVIEW_FAILED: '审核失败',
  WAITING_INVOICE: '待开票',
  INVOICED: '已开票',
}

export const invoiceStatusText = ({ invoiceStatus = '' }: { invoiceStatus?: string }): string => invoiceStatusTexts[invoiceStatus] ?? ''

const createStateTexts: Record<string, string> = {
  PENDING: '申请处理中',
  ACCEPTED: '申请已受理',
  REJECTED: '申请提交失败',
  UNKNOWN: '申请结果待核实',
}

export const statementCreateText = ({ conflict, createState = '' }: InvoiceStatement): string =>
  conflict ? '结果有冲突，请联系平台核实' : createStateTexts[createState] ?? '申请状态待核实'

/** Only a request that the platform accepted, and then rejected without issuing an invoice, can be submitted again. */
export const canReapplyStatement = ({ createState, confirmStatus, invoicePresence, withdrawState, conflict, invoices }: InvoiceStatement): boolean =>
  createState === 'ACCEPTED' && confirmStatus === 'REJECTED' && invoicePresence === 'NONE' && withdrawState === 'NOT_SUBMITTED' && !conflict && !invoices?.length

/** The address itself, or an empty text if it isn't an http(s) URL. */
export const safeHttpUrl = (value: unknown): string =>
  typeof value === 'string' && /^https?:\/\/\S+$/i.test(value) && !/\s/.test(value) ? value : ''

export const maxTrips = 1000

// eslint-disable-next-line no-control-regex -- finding control characters is its purpose
const controlCharacters = /[\x00-\x1F\x7F-\x9F]/

export function findRequestProblem({ trafficOrderIds, ...request }: StatementRequest): Problem | undefined {
  if (!trafficOrderIds.length || trafficOrderIds.length > maxTrips || new Set(trafficOrderIds).size < trafficOrderIds.length)
    return { message: `请选择 1～${maxTrips} 张可申请开票的运单` }
  const wrong = bankFields.find(({ key, max }) => !request[key] || request[key].length > max || controlCharacters.test(request[key]))
  return wrong && { message: `请核对${wrong.label}（最多${wrong.max}字）`, field: wrong.label }
}

// ---- The number of a request

/** A request that may have arrived is sent again under the same number, so that the platform recognises it. */
export interface RequestIdentity {
  /** Number of a request whose result isn't known yet. */
  pending: string
  /** Whether a rejected request is being submitted again. */
  reapplies: boolean
}

export const requestIdOf = ({ pending, reapplies }: RequestIdentity, newId: () => string): string =>
  reapplies || !pending ? newId() : pending

const newDetails = '请确认填写的开户银行和对公账号属于该货主；受理后等待结算确认与开票结果。'

/** Texts of the submit button and of the confirmation dialog. */
export function describeRequest({ pending, reapplies }: RequestIdentity, count: number): { button: string; title: string; text: string } {
  const text = `已选${count}张运单，受票方为当前货主。${newDetails}`
  if (reapplies)
    return { button: '提交新的结算单申请', title: '确认重新申请', text: `原申请审核失败，本次将创建新的结算单，允许修改运单和银行资料。${text}` }
  if (pending)
    return { button: '沿原申请号核实提交', title: '沿原申请号核实提交', text: `本次沿用原申请号，仅尚未预留的申请可修正；已预留的申请不会修改或重复创建。${text}` }
  return { button: '确认申请开票', title: '确认申请开票', text }
}
