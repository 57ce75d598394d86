import { randomUUID } from 'node:crypto'
import { collection, now } from './records'
import type { Id } from './records'
import { toCents } from './money'

/**
 * Payments. An area registers once what a payment does to its orders, and returns payment data where the app asks for it:
 *
 *   payable('sale order', (id, yuan) => orders.change(id, { status: '已支付' }) ? yuan : 0)
 *   post('/sale_order/pay', ({ body }) => answer(paymentData('sale order', body.id, orders.get(body.id).total)))
 *
 * When the payer agrees, the simulated payment sheet reports this to `/sample/payments`.
 */
interface Payment {
  id: string
  kind: string
  order: Id
  yuan: number
  paid: boolean
  /** Yuan that were refunded. */
  returned?: number
}

const payments = collection<Payment>('payments')

/** Returns how much of the money is kept; the rest is refunded. */
type Take = (order: Id, yuan: number) => number

const takers = new Map<string, Take>()

export function payable(kind: string, take: Take) {
  takers.set(kind, take)
}

/** The data for a payment sheet, with the field names of WeChat's app payment. */
export function paymentData(kind: string, order: Id, yuan: number) {
  const hex = () => randomUUID().replaceAll('-', '')
  const { id } = payments.add({ id: `wx${hex()}`, kind, order, yuan, paid: false })
  return {
    appid: 'wx0000sample',
    partnerid: '1900000001',
    prepayid: id,
    package: 'Sign=WXPay',
    noncestr: hex(),
    timestamp: String(Math.floor(now().getTime() / 1000)),
    sign: hex(),
  }
}

/** The payer has agreed. A second call for the same payment changes nothing. */
export function settle(prepayId: unknown): boolean {
  const payment = payments.get(prepayId)
  if (!payment)
    return false
  if (!payment.paid) {
    payment.paid = true
    payment.returned = toCents(payment.yuan - takers.get(payment.kind)!(payment.order, payment.yuan))
  }
  return true
}

// ---- Payments on pages of the mini program, which the app only opens

interface MiniProgramPage {
  paid: (query: URLSearchParams, chosen: string[]) => void
  /** What the user chooses from on a page that takes several payments. */
  offers?: (query: URLSearchParams) => { id: Id; text: string }[]
}

const miniProgramPages = new Map<string, MiniProgramPage>()

export function payableInMiniProgram(page: string, paid: MiniProgramPage['paid'], offers?: MiniProgramPage['offers']) {
  miniProgramPages.set(page, { paid, offers })
}

function readGoto(path: string) {
  const { pathname, searchParams } = new URL(new URL(path, 'http://mini').searchParams.get('goto') ?? '', 'http://mini')
  return { page: miniProgramPages.get(pathname), query: searchParams }
}

export function offersInMiniProgram(path: string) {
  const { page, query } = readGoto(path)
  return (page?.offers?.(query) ?? []).map(offer => ({ ...offer, chosen: true }))
}

/** The user has paid on the page of the mini program. */
export function settleInMiniProgram(path: string, chosen: string[]) {
  const { page, query } = readGoto(path)
  page?.paid(query, chosen)
}
