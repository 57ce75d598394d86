import { ref } from 'vue'

/** On or off. `toggle` may be bound to a tap: it heeds nothing but a boolean. */
export function useFlag(initial = false) {
  const state = ref(initial)
  const toggle = (wanted?: unknown): boolean => state.value = typeof wanted === 'boolean' ? wanted : !state.value
  return { state, toggle, setTrue: () => toggle(true), setFalse: () => toggle(false) }
}
