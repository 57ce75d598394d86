import { onMounted, onUnmounted } from 'vue'
import type { Ref } from 'vue'

const nearEnd = 40

/** Keeps the end of a growing text in view. Pauses when the user scrolls up, and resumes once they are back at the end. */
export function useStickToBottom(box: Readonly<Ref<HTMLElement | null>>): { stickToBottom: () => void } {
  let follows = true
  let lastTop = 0

  const scrollToEnd = () => follows && box.value?.scrollTo({ top: box.value.scrollHeight, behavior: 'instant' })
  const resizeObserver = new ResizeObserver(scrollToEnd)

  function onScroll() {
    const { scrollTop, clientHeight, scrollHeight } = box.value!
    if (scrollTop + clientHeight > scrollHeight - nearEnd)
      follows = true
    else if (scrollTop < lastTop)
      follows = false
    lastTop = scrollTop
  }

  onMounted(() => {
    const element = box.value!
    // The box shrinks when the keyboard opens, and its content grows with the answer.
    resizeObserver.observe(element)
    resizeObserver.observe(element.firstElementChild!)
    element.addEventListener('scroll', onScroll, { passive: true })
  })
  onUnmounted(() => resizeObserver.disconnect())

  return {
    stickToBottom() {
      follows = true
      scrollToEnd()
    },
  }
}
