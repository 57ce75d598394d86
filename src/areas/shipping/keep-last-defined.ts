import type { ShallowRef } from 'vue'
import { shallowRef, watch } from 'vue'

/** Keeps the last defined value, so that a sheet or dialog still shows its content while it closes. */
export function keepLastDefined<T>(source: () => T | undefined): Readonly<ShallowRef<T | undefined>> {
  const last = shallowRef<T>()
  watch(source, now => now !== undefined && (last.value = now), { immediate: true, flush: 'sync' })
  return last
}
