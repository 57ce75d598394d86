import type { Ref } from 'vue'
import { customRef } from 'vue'
import { debounce } from '@/utils/debounce'

/** A value that changes only once nothing was written for `delay` ms, such as the text of a search while it is typed. */
export function delayedRef<T>(initial: T, delay = 200): Ref<T> {
  let value = initial
  return customRef((track, trigger) => ({
    get() {
      track()
      return value
    },
    set: debounce((next: T) => {
      value = next
      trigger()
    }, delay),
  }))
}
