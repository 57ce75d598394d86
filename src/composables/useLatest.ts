import { ref, shallowRef } from 'vue'

/**
 * A value that is loaded again and again. Only the latest request counts, however late the earlier responses arrive. For data
 * that a page loads whenever it is shown, there is `useRecord`.
 */
export function useLatest<Value>() {
  const value = shallowRef<Value>()
  const loading = ref(false)
  let latest = 0

  /** Sets the value, and ignores requests that are still under way. */
  function set(next: Value | undefined): void {
    latest++
    loading.value = false
    value.value = next
  }

  /** True when `work` has returned a new value. Throws only if the latest request fails. */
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
