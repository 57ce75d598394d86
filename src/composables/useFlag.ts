import { ref } from 'vue'

/** A boolean with a `toggle`, which can also be used as a click handler: it ignores any argument that isn't a boolean. */
export function useFlag(initial = false) {
  const state = ref(initial)
  const toggle = (wanted?: unknown): boolean => state.value = typeof wanted === 'boolean' ? wanted : !state.value
  return { state, toggle, setTrue: () => toggle(true), setFalse: () => toggle(false) }
}
