import type { CertificationPlan } from '@/api/records/companies'
import type { CompanyVipOrder } from '@/api/records/user'
import { saleOrderApi } from '@/api/sale-order'
import { refreshUser } from '@/composables/useUser'
import { useSending } from '@/composables/useSending'
import { readStored, toast } from '@/platform'
import { navigateWithQuery } from '@/utils/navigation'

/** Orders the certification of the user's new company under the plan that was chosen before, and goes on to pay it. */
export function useCertificationOrder(plan?: CertificationPlan) {
  const send = useSending<Parameters<typeof saleOrderApi.createVip>[0], CompanyVipOrder>({
    send: saleOrderApi.createVip,
    async look() {
      const order = (await refreshUser())?.imBuyerCompanyVip
      return order ? order.status === '待付款' && order : false
    },
  })
  return async () => {
    const { ok, msg, data } = await send({ ...plan!, im_buy_company_id: readStored('userInfo')?.buyerCompany?.id ?? '' })
    if (!ok)
      return toast(msg)
    await navigateWithQuery('/subPackages/mine-package/cashier-desk/cashier-desk', {
      data: JSON.stringify({ id: data.id, price: plan!.payment_amount, type: 'certified' }),
    })
  }
}
