import { ref, watch } from 'vue'
import { transportOrderApi } from '@/api/transport-order'
import { useRecord } from '@/blocks/records/useRecord'
import { ownRequests } from '@/components/truck-request/requests'
import { companyId } from '@/composables/useUser'
import { useTimers, whenHidden } from '@/platform'
import { pageRows } from '@/utils/page-rows'
import { openStatuses } from '@/utils/trucking'

/** How long the form waits for the request at most, in ms. */
const timeout = 1500

/**
 * The company's latest open truck request, if there is one. It is shown above the form, and both appear together. If the request
 * takes too long to load, the form appears with a single row for it, so that nothing moves while the user fills in the form. Once
 * the request is loaded, the row becomes a card when the user expands it, or while the page is hidden.
 */
export function useOpenRequest() {
  const request = useRecord(async () =>
    companyId() ? pageRows(transportOrderApi.getTransportOrderAndTraffic(ownRequests(1, 1, openStatuses))) : [])

  /** Undefined as long as the form waits for the request. */
  const shape = ref<'card' | 'row'>()
  watch(() => request.state, state => shape.value ??= state === 'ready' ? 'card' : 'row')
  whenHidden(() => {
    if (request.state === 'ready')
      shape.value = 'card'
  })
  useTimers().after(timeout, () => shape.value ??= 'row')

  return { request, shape }
}
