import { ref, watch } from 'vue'
import type { Stop } from '@/platform'
import { useTimers } from '@/platform'
import { getCountdown, parseDateValue } from '@/utils/time'

const payableFor = 24 * 60 * 60 * 1000

/** How long an order that was created then can still be paid: "23:59:59", and an empty text without an order or once it is over. */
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
