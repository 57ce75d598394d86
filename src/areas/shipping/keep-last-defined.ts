import type { ShallowRef } from 'vue'
import { shallowRef, watch } from 'vue'

/** What was there last: a sheet still shows it while it goes. */
export function keepLastDefined<T>(source: () => T | undefined): Readonly<ShallowRef<T | undefined>> {
  const last = shallowRef<T>()
  watch(source, now => now !== undefined && (last.value = now), { immediate: true, flush: 'sync' })
  return last
}
