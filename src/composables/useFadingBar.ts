import { computed } from 'vue'
import { usePage } from '@/platform'

/** As near as words begin under the bar, in pixels. */
const within = 8

/** For a title bar over a coloured ground: it turns white before the first word passes under it, its letters dark half-way. */
export function useFadingBar() {
  const page = usePage()
  const opacity = computed(() => Math.min(1, page.scrollTop / within))
  return {
    bg: computed(() => `rgb(255 255 255 / ${opacity.value})`),
    theme: computed(() => opacity.value > 0.5 ? 'light' : 'dark'),
  }
}
