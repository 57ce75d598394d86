import type { QuotaBlendingRequest, ResultQuota } from '@/api/records/blending'
import { coalSourceApi } from '@/api/coal-source'
import type { Problem } from '@/platform'
import { abortIfSuperseded, toast, withLoadingBar } from '@/platform'
import { navigateWithQuery } from '@/utils/navigation'
import { numberOf } from '@/utils/numbers'

export const emptyQuota = (): ResultQuota => ({ coal: '', sulfur: '', usage: '', aar: '', mt: '', vart: '', fcad: '', crc: '' })

export function findQuotaProblem(quota: ResultQuota, fields: readonly { label: string; field: keyof ResultQuota; required?: boolean }[]): Problem | undefined {
  const missing = fields.find(({ field, required }) => required && Number.isNaN(numberOf(quota[field])))
  return missing && { message: `${missing.label}不能为空`, field: missing.label }
}

/** Asks for the cheapest blend and shows it on its own page. */
export async function submitQuota(request: QuotaBlendingRequest): Promise<void> {
  const { ok, msg, data } = await abortIfSuperseded(withLoadingBar(coalSourceApi.getLinearConstraint(request)))
  if (ok && data)
    await navigateWithQuery('/subPackages/package-three/coal-blending/details', { resData: data })
  else
    toast(ok ? '暂时没有结果' : msg || '没有算出来，请重试', { ms: 4000 })
}
