import { membershipApi } from '@/api/membership'
import type { PaymentQuery } from '@/api/records/payments'
import { saleOrderApi } from '@/api/sale-order'
import type { Id } from '@/api/types'
import type { CashierRequest, MembershipTab } from '@/utils/membership'
import { refundableOrder } from '@/utils/membership'
import { orderPayment } from '../../rules/pay-order'
import type { Payment } from '@/utils/payment'
import { unwrapOkData } from '@/utils/request-guards'

interface Kind {
  label: string
  /**
   * Title and button of the dialog after the payment. The button opens the page `next`; without one, it only closes the dialog.
   */
  title: string
  yes: string
  next?: string
  payment: (id: Id) => Payment
  /** Loads the price, in yuan. Without it, the cashier only knows the price with which the app has opened it. */
  readPrice?: (id: Id) => Promise<number | string | undefined>
}

const inApp = (id: Id): PaymentQuery => ({ id, payMethod: 'WECHAT_APP', code: null })

const readCertification = async (id: Id) => unwrapOkData(await saleOrderApi.getVipDetail({ id }))

/** A membership that was just paid can usually still be refunded, and is then among the refundable orders. */
const isPaidMembership = async (id: Id, tab: MembershipTab) =>
  String(refundableOrder(unwrapOkData(await membershipApi.getSevenDaysPaidOrders()), tab).id) === String(id)

const readUnpaidMembership = async () => unwrapOkData(await membershipApi.getActivityList()).buyerVipOrder

const usual = { label: '实付金额', title: '支付成功', yes: '车流实况' }

const kinds: Record<NonNullable<CashierRequest['type']>, Kind> = {
  'certified': {
    ...usual,
    payment: id => ({
      matter: `certification ${id}`,
      prepare: () => saleOrderApi.vipPay(inApp(id)),
      isPaid: async () => (await readCertification(id)).status === '已付款',
    }),
    readPrice: async id => (await readCertification(id)).payment_amount,
  },
  'vip': {
    label: '会员服务费',
    title: '支付结果待核实',
    yes: '看报价',
    next: '/pages/quotation/quotation',
    payment: id => ({
      matter: `membership ${id}`,
      prepare: () => saleOrderApi.purchaseVip(inApp(id)),
      isPaid: () => isPaidMembership(id, 1),
      // The order may be paid between the requests: if it is no longer among the unpaid ones, check again whether it was paid.
      isCancelled: async () => String((await readUnpaidMembership())?.id) !== String(id) && !await isPaidMembership(id, 1),
    }),
    async readPrice(id) {
      const unpaid = await readUnpaidMembership()
      return String(unpaid?.id) === String(id) ? unpaid?.actual_price : undefined
    },
  },
  'traffic-vip': {
    ...usual,
    next: '/pages/live/index',
    payment: id => ({
      matter: `live-traffic membership ${id}`,
      prepare: () => membershipApi.getTrafficVipOrderPaymentInfo(inApp(id)),
      isPaid: () => isPaidMembership(id, 2),
    }),
  },
}

const saleOrder: Kind = { ...usual, payment: orderPayment }

export const kindOf = (type: unknown): Kind =>
  Object.hasOwn(kinds, String(type)) ? kinds[type as keyof typeof kinds] : saleOrder
