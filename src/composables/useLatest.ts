import { ref, shallowRef } from 'vue'

/**
 * A value that is asked for again and again: the latest question counts, however late the earlier answers come. What is read
 * whenever its page is seen again has `useRecord`.
 */
export function useLatest<Value>() {
  const value = shallowRef<Value>()
  const loading = ref(false)
  let latest = 0

  /** Takes the value, and drops what is still on its way. */
  function set(next: Value | undefined): void {
    latest++
    loading.value = false
    value.value = next
  }

  /** True when `work` brought the new value. It fails for the latest question alone. */
  async function load(work: () => Promise<Value | undefined>): Promise<boolean> {
    const own = ++latest
    loading.value = true
    try {
      const answer = await work()
      if (own !== latest)
        return false
      set(answer ?? value.value)
      return answer !== undefined
    }
    catch (error) {
      if (own !== latest)
        return false
      set(value.value)
      throw error
    }
  }

  return { value, loading, set, load }
}
