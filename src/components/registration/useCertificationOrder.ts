import type { CertificationPlan } from '@/api/records/companies'
import type { CompanyVipOrder } from '@/api/records/user'
import { saleOrderApi } from '@/api/sale-order'
import { useSending } from '@/composables/useSending'
import { renewUser } from '@/composables/useUser'
import { readStored, toast, writeStored } from '@/platform'
import { openCashier } from '@/utils/membership'

/** Orders the certification of the user's company under the plan that was chosen, and goes on to pay it. */
export function useCertificationOrder() {
  const send = useSending<Parameters<typeof saleOrderApi.createVip>[0], CompanyVipOrder>({
    send: saleOrderApi.createVip,
    async look({ yearNumber }) {
      if (!await renewUser())
        throw new Error('Nobody tells whether the order is there')
      const order = readStored('userInfo')?.imBuyerCompanyVip
      return order && order.status === '待付款' && order.year_number === String(yearNumber) ? order : false
    },
  })
  return async (plan: CertificationPlan) => {
    const { ok, msg, data } = await send({ ...plan, im_buy_company_id: readStored('userInfo')?.buyerCompany?.id ?? '' })
    if (!ok)
      return toast(msg)
    const user = readStored('userInfo')
    if (user)
      writeStored('userInfo', { ...user, imBuyerCompanyVip: data })
    await openCashier({ type: 'certified', id: data.id, price: data.payment_amount })
  }
}
