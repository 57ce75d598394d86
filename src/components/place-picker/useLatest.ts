import { ref, shallowRef } from 'vue'
import { createRequestSequence } from '@/utils/request-guards'

/** A value that is asked for again and again: the latest question counts, however late the earlier answers come. */
export function useLatest<Value>() {
  const value = shallowRef<Value>()
  const loading = ref(false)
  const turns = createRequestSequence()

  /** Takes the value, and drops what is still on its way. */
  function set(next: Value | undefined): void {
    turns.invalidate()
    loading.value = false
    value.value = next
  }

  /** True when `work` brought the new value. It fails for the latest question alone. */
  async function load(work: () => Promise<Value | undefined>): Promise<boolean> {
    const turn = turns.next()
    loading.value = true
    try {
      const answer = await work()
      if (!turns.current(turn))
        return false
      set(answer ?? value.value)
      return answer !== undefined
    }
    catch (error) {
      if (!turns.current(turn))
        return false
      set(value.value)
      throw error
    }
  }

  return { value, loading, set, load }
}
