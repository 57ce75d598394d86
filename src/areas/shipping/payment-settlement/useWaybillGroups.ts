import { computed } from 'vue'
import { freightNetworkApi } from '@/api/freight-network'
import { useRecord } from '@/blocks/records/useRecord'
import { companyId } from '@/composables/useUser'
import { RefusalError } from '@/platform/errors'
import { unwrapOkList } from '@/utils/request-guards'

/** A cargo source's trips of one status, by the day on which they were unloaded; none when it wasn't opened from its list. */
export function useWaybillGroups(orderId: string, status?: string) {
  const groups = useRecord(async () => {
    const orgId = companyId()
    return status ? unwrapOkList(await freightNetworkApi.getSettlementGroups({ transportOrderId: orderId, orgId, status }), '获取运单明细失败') : []
  })
  return {
    groups,
    waybills: computed(() => groups.value?.flatMap(({ transportTrafficList = [] }) => transportTrafficList) ?? []),
    loadError: computed(() => groups.error && (groups.error instanceof RefusalError ? groups.error.message : '获取运单明细失败，请刷新重试')),
    /** False when that failed, which the page shows. */
    load: () => groups.refresh().then(() => true, () => false),
  }
}
