import { supplierApi } from '@/api/supplier'
import type { Id } from '@/api/types'
import { abortIfSuperseded, toast, withLoadingBar } from '@/platform'
import { callPhone } from '@/utils/phone'

/** Through a number that the platform lends; the merchant's own is dialled where there is none. */
export async function callSeller(supplierId: Id, ownNumber?: string): Promise<void> {
  const { ok, msg, data } = await abortIfSuperseded(withLoadingBar(supplierApi.getSupplierVirtualPhone({ id: supplierId })))
  if (!ok)
    return toast(msg || '获取联系电话失败')
  const number = data || ownNumber
  if (!number)
    return toast('暂无联系电话')
  await callPhone(number)
}
