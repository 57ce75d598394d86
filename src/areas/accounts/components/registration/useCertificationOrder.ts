import type { CertificationPlan } from '@/api/records/companies'
import { saleOrderApi } from '@/api/sale-order'
import type { Id } from '@/api/types'
import { useCreating } from '@/composables/useCreating'
import { refetchUser, requireCompany, storeUser } from '@/composables/useUser'
import { abortIfPageLeft, readStored, toast } from '@/platform'
import { openCashier } from '@/utils/membership'

/** Says that only the order failed: the company may just have been registered, and users shouldn't register it again. */
const failureText = '认证订单没有提交成功，请重试'

/** Orders the certification of a company and opens the cashier. Stops if the company is no longer the user's current one. */
export function useCertificationOrder() {
  const send = useCreating({
    send: saleOrderApi.createVip,
    async newest() {
      if (!await refetchUser())
        throw new Error('Nobody tells which order there is')
      const order = readStored('userInfo')?.imBuyerCompanyVip
      return order ? [{ ...order, yearNumber: order.year_number }] : []
    },
    keepAs: 'certification',
    again: last => `您上次提交的${last.year_number}年认证订单已经生成。\n还要按现在的选择重新下单吗？`,
    failureText,
  })
  return async (plan: CertificationPlan, company: Id) => {
    await abortIfPageLeft(requireCompany(() => company, failureText))
    const { ok, msg, data } = await abortIfPageLeft(send({ ...plan, im_buy_company_id: company }).then((answer) => {
      const user = readStored('userInfo')
      if (answer.ok && user?.buyerCompany?.id === company)
        storeUser({ ...user, imBuyerCompanyVip: answer.data })
      return answer
    }))
    if (!ok)
      return toast(msg)
    await openCashier({ type: 'certified', id: data.id, price: data.payment_amount })
  }
}
