import { ref, watch } from 'vue'
import type { Stop } from '@/platform'
import { useTimers } from '@/platform'
import { getCountdown, parseDateValue } from '@/utils/time'

const payableFor = 24 * 60 * 60 * 1000

/**
 * The time left to pay for an order that was created at `createTime`, such as "23:59:59". Empty without an order, and when the
 * time is over.
 */
export function usePaymentCountdown(createTime: () => string | undefined, onExpired?: () => void) {
  const left = ref('')
  const { every } = useTimers()
  let stop: Stop | undefined

  watch(createTime, (time) => {
    stop?.()
    left.value = ''
    if (!time)
      return
    const deadline = (parseDateValue(time)?.getTime() ?? 0) + payableFor
    const tick = () => {
      const { isExpired, formatted } = getCountdown(deadline)
      left.value = isExpired ? '' : formatted.time
      if (!isExpired)
        return
      stop?.()
      onExpired?.()
    }
    stop = every(1000, tick)
    tick()
  }, { immediate: true })

  return left
}
