import { computed, onUnmounted, shallowRef } from 'vue'
import { showLayer } from './layers'
import FullScreen from './shell/FullScreen.vue'

/**
 * Shows a part of a page in full screen. It moves into `room`, an element above all pages:
 * `<Teleport :to="room" :disabled="!room">`. A back press ends full screen and leaves the page open.
 */
export function useFullScreen(changed: (on: boolean) => void) {
  const room = shallowRef<HTMLElement>()
  let close: (() => void) | undefined

  async function enter(turned: () => boolean) {
    if (close)
      return
    close = () => {}
    await showLayer(FullScreen, {
      turned,
      opened(element: HTMLElement, end: () => void) {
        room.value = element
        close = end
        changed(true)
      },
    }, undefined)
    close = undefined
    room.value = undefined
    changed(false)
  }

  const leave = () => close?.()
  onUnmounted(leave)
  return { room, isFull: computed(() => !!room.value), enter, leave }
}
