import { computed } from 'vue'
import { usePage } from '@/platform'

/** For `BvUniTitle` over a coloured ground: the bar turns white over the first 100 px of scrolling, its letters dark half-way. */
export function useFadingBar() {
  const page = usePage()
  const opacity = computed(() => Math.min(1, page.scrollTop / 100))
  return {
    bg: computed(() => `rgb(255 255 255 / ${opacity.value})`),
    theme: computed(() => opacity.value > 0.5 ? 'light' : 'dark'),
  }
}
