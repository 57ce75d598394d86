import { computed } from 'vue'
import { freightNetworkApi } from '@/api/freight-network'
import { useRecord } from '@/blocks/records/useRecord'
import { companyId } from '@/composables/useUser'
import { RefusalError } from '@/platform/errors'
import { unwrapOkList } from '@/utils/request-guards'

/** A freight order's trips of one status, grouped by the day of unloading. Empty without a status. */
export function useWaybillGroups(orderId: string, status?: string) {
  const groups = useRecord(async () => {
    const orgId = companyId()
    return status ? unwrapOkList(await freightNetworkApi.getSettlementGroups({ transportOrderId: orderId, orgId, status }), '获取运单明细失败') : []
  })
  return {
    groups,
    waybills: computed(() => groups.value?.flatMap(({ transportTrafficList = [] }) => transportTrafficList) ?? []),
    loadError: computed(() => groups.error && (groups.error instanceof RefusalError ? groups.error.message : '获取运单明细失败，请刷新重试')),
    /** Loads the trips again. Returns false if that failed; the page shows the error. */
    load: () => groups.refresh().then(() => true, () => false),
  }
}
