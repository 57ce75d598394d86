import { onMounted, onUnmounted } from 'vue'
import type { Ref } from 'vue'

const nearEnd = 40

/** Keeps the end of a growing text in view, until the reader scrolls up to read, and again once they are back at the end. */
export function useStickToBottom(box: Readonly<Ref<HTMLElement | null>>): { stickToBottom: () => void } {
  let follows = true
  let lastTop = 0

  const scrollToEnd = () => follows && box.value?.scrollTo({ top: box.value.scrollHeight, behavior: 'instant' })
  const sizes = new ResizeObserver(scrollToEnd)

  function hearScroll() {
    const { scrollTop, clientHeight, scrollHeight } = box.value!
    if (scrollTop + clientHeight > scrollHeight - nearEnd)
      follows = true
    else if (scrollTop < lastTop)
      follows = false
    lastTop = scrollTop
  }

  onMounted(() => {
    const element = box.value!
    // The box grows smaller with the keyboard, its content larger with every word.
    sizes.observe(element)
    sizes.observe(element.firstElementChild!)
    element.addEventListener('scroll', hearScroll, { passive: true })
  })
  onUnmounted(() => sizes.disconnect())

  return {
    stickToBottom() {
      follows = true
      scrollToEnd()
    },
  }
}
