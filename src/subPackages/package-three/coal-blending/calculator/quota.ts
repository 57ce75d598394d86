/*
 * Provides a blank quota row and sends a blending request, whose result either opens the details
 * page or becomes a message.
 */
import type { QuotaBlendingRequest, ResultQuota } from '@/api/records/blending'
import { coalSourceApi } from '@/api/coal-source'
import { toast, withMask } from '@/platform'
import { navigateWithQuery } from '@/utils/navigation'

/**
 * A function rather than a constant, so that each row gets its own object and editing one doesn't
 * change another.
 */
export const emptyQuota = (): ResultQuota => ({ coal: '', sulfur: '', usage: '', aar: '', mt: '', vart: '', fcad: '', crc: '' })

/** Asks for the cheapest blend and shows it on its own page. */
export async function submitQuota(request: QuotaBlendingRequest): Promise<void> {
  const { ok, msg, data } = await withMask('加载中', () => coalSourceApi.getLinearConstraint(request))
  if (ok)
    await navigateWithQuery('/subPackages/package-three/coal-blending/details', { resData: data })
  else
    toast(msg, { ms: 4000 })
}
