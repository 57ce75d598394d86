import { computed, ref, shallowRef } from 'vue'
import { freightNetworkApi } from '@/api/freight-network'
import type { SettlementGroup } from '@/api/records/freight-network'
import { readStored, toast } from '@/platform'
import { createRequestSequence } from '@/utils/request-guards'

/** A cargo source's trips of one status, by the day on which they were unloaded. */
export function useWaybillGroups(orderId: string, status: string) {
  const groups = shallowRef<SettlementGroup[]>()
  const waybills = computed(() => groups.value?.flatMap(({ transportTrafficList = [] }) => transportTrafficList) ?? [])
  const loadError = ref('')
  const sequence = createRequestSequence()

  /** False when nothing new came of it. */
  async function load({ silent = false } = {}): Promise<boolean> {
    const own = sequence.next()
    const answer = await freightNetworkApi
      .getSettlementGroups({ transportOrderId: orderId, orgId: readStored('userInfo')?.buyerCompany?.id, status })
      .catch(() => undefined)
    if (!sequence.current(own))
      return false
    if (!answer?.ok) {
      loadError.value = answer ? answer.msg || '获取运单明细失败' : '获取运单明细失败，请刷新重试'
      if (answer && !silent)
        toast(loadError.value)
      return false
    }
    loadError.value = ''
    groups.value = answer.data ?? []
    return true
  }

  return { groups, waybills, loadError, load }
}
