import { supplierApi } from '@/api/supplier'
import type { Id } from '@/api/types'
import { abortIfSuperseded, toast, withLoadingBar } from '@/platform'
import { callPhone } from '@/utils/phone'

/** Calls the merchant through a virtual number of the platform, or directly where there is none. */
export async function callSeller(supplierId: Id, ownNumber?: string): Promise<void> {
  const { ok, msg, data } = await abortIfSuperseded(withLoadingBar(supplierApi.getSupplierVirtualPhone({ id: supplierId })))
  if (!ok)
    return toast(msg || '获取联系电话失败')
  const number = data || ownNumber
  if (!number)
    return toast('暂无联系电话')
  await callPhone(number)
}
