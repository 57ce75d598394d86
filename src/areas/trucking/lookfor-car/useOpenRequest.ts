import { ref, watch } from 'vue'
import { transportOrderApi } from '@/api/transport-order'
import { useRecord } from '@/blocks/records/useRecord'
import { ownRequests } from '@/components/truck-request/requests'
import { companyId } from '@/composables/useUser'
import { useTimers, whenHidden } from '@/platform'
import { pageRows } from '@/utils/page-rows'
import { openStatuses } from '@/utils/trucking'

/** Nobody waits longer than this for a form. */
const timeout = 1500

/**
 * The company's latest request that still looks for lorries, if there is one. It stands above the form, and comes together
 * with it. What comes later may not push the form from under a thumb: it has a single row to fit into, until it is opened or
 * the user has been elsewhere.
 */
export function useOpenRequest() {
  const request = useRecord(async () =>
    companyId() ? pageRows(transportOrderApi.getTransportOrderAndTraffic(ownRequests(1, 1, openStatuses))) : [])

  /** Nothing as long as the form waits for it. */
  const shape = ref<'card' | 'row'>()
  watch(() => request.state, state => shape.value ??= state === 'there' ? 'card' : 'row')
  whenHidden(() => {
    if (request.state === 'there')
      shape.value = 'card'
  })
  useTimers().after(timeout, () => shape.value ??= 'row')

  return { request, shape }
}
