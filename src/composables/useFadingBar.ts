import { computed } from 'vue'
import { usePage } from '@/platform'

/** For `BvUniTitle` over a coloured ground: the bar turns white over the first 100 px of scrolling, its letters dark half-way. A page whose words begin right under it takes fewer. */
export function useFadingBar(within = 100) {
  const page = usePage()
  const opacity = computed(() => Math.min(1, page.scrollTop / within))
  return {
    bg: computed(() => `rgb(255 255 255 / ${opacity.value})`),
    theme: computed(() => opacity.value > 0.5 ? 'light' : 'dark'),
  }
}
