import type { ShallowRef } from 'vue'
import { startQuickLogin } from '@/app/quick-login'
import type { GoodsItem } from '@/api/records/goods'
import { supplierApi } from '@/api/supplier'
import { useBusy } from '@/composables/useBusy'
import { userId } from '@/composables/useUser'
import { abortIfSuperseded, toast, withLoadingBar } from '@/platform'
import { callPhone } from '@/utils/phone'

/** Calls the merchant, through a virtual number of the platform if there is one. */
export function useMerchantCall(goods: Readonly<ShallowRef<GoodsItem | undefined>>, beforeCall: () => void) {
  const { run } = useBusy({ readOnly: true })

  return () => run(async () => {
    const { supplier_id, contact_phone, supplier_phone } = goods.value!
    if (!userId())
      return void startQuickLogin()
    if (!supplier_id)
      return toast('暂无商家联系方式')
    const answer = await abortIfSuperseded(withLoadingBar(supplierApi.getSupplierVirtualPhone({ id: supplier_id })))
    if (!answer.ok)
      return toast(answer.msg || '获取商家电话失败')
    const phone = answer.data || contact_phone || supplier_phone
    if (!phone)
      return toast('暂无商家联系方式')
    beforeCall()
    await callPhone(phone)
  })
}
