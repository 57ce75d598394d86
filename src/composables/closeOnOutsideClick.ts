import type { Ref } from 'vue'
import { watchEffect } from 'vue'

/** For a panel that opens over the page without a mask, such as a drop-down: a tap anywhere else closes it, and does nothing else. */
export function closeOnOutsideClick(box: Readonly<Ref<HTMLElement | null>>, isOpen: Ref<boolean>): void {
  watchEffect((onCleanup) => {
    if (!isOpen.value)
      return
    const listening = new AbortController()
    document.addEventListener('click', (event) => {
      if (box.value?.contains(event.target as Node))
        return
      event.preventDefault()
      event.stopPropagation()
      isOpen.value = false
    }, { capture: true, signal: listening.signal })
    onCleanup(() => listening.abort())
  })
}
