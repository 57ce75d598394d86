import { computed, ref, watch } from 'vue'
import { measure, useTimers, whenHidden, whenShown } from '@/platform'
import type { Stop } from '@/platform'

const swipeFrom = 8
const fastSwipe = 0.3

interface CarouselOptions {
  count: () => number
  circular: () => boolean
  /** How long each slide is shown, in ms. Undefined while the slides don't advance by themselves. */
  interval: () => number | undefined
  /** Called when the user swipes to another slide, before it changes. */
  whenSwiped: () => void
}

/**
 * Slides that the user swipes, and that can also advance by themselves. In a circular carousel, `place` goes on counting beyond
 * both ends, so that the first slide follows the last one without running back through all others.
 */
export function useCarousel({ count, circular, interval, whenSwiped }: CarouselOptions) {
  const place = ref(0)
  /** How far the user has dragged the slides, in px. */
  const pulled = ref(0)
  const touched = ref(false)
  /** True if the last change was to a distant slide, which appears without an animation. */
  const jumps = ref(false)

  const isCircle = () => circular() && count() > 1
  const indexAt = (at: number) => count() && (at % count() + count()) % count()
  const exists = (at: number) => isCircle() || at >= 0 && at < count()
  const index = computed(() => indexAt(place.value))

  function turnTo(at: number) {
    jumps.value = Math.abs(at - place.value) > 2
    place.value = at
  }

  function show(wanted: number) {
    if (!(wanted >= 0 && wanted < count()))
      return
    const ahead = wanted - index.value
    const round = isCircle() && Math.abs(ahead) > count() / 2 ? Math.sign(ahead) * count() : 0
    turnTo(place.value + ahead - round)
  }

  // ---- Automatic changes, while the page is visible

  const pageShown = ref(false)
  whenShown(() => pageShown.value = true)
  whenHidden(() => pageShown.value = false)

  const { after } = useTimers()
  let next: Stop | undefined
  watch(() => [pageShown.value && !touched.value && count() > 1 ? interval() : undefined, place.value], ([wait]) => {
    next?.()
    if (wait)
      next = after(wait, () => exists(place.value + 1) ? turnTo(place.value + 1) : show(0))
  }, { immediate: true })

  // ---- Swipes by finger or mouse

  let start: PointerEvent | undefined
  let last: { x: number; at: number; speed: number }

  function down(event: PointerEvent) {
    // A drag that begins on an input doesn't move the slides.
    if (event.isPrimary && event.button === 0 && count() > 1 && !(event.target as Element).closest('input'))
      start = event
    last = { x: event.clientX, at: event.timeStamp, speed: 0 }
  }

  function move(event: PointerEvent) {
    if (!start)
      return
    const way = event.clientX - start.clientX
    if (!touched.value && Math.abs(way) < swipeFrom)
      return
    const surface = event.currentTarget as Element
    if (!touched.value)
      surface.setPointerCapture(event.pointerId)
    touched.value = true
    last = { x: event.clientX, at: event.timeStamp, speed: (event.clientX - last.x) / Math.max(1, event.timeStamp - last.at) }
    pulled.value = exists(place.value - Math.sign(way)) ? way : way / 3
  }

  function up(event: PointerEvent) {
    start = undefined
    if (!touched.value)
      return
    const towards = -Math.sign(pulled.value)
    const far = Math.abs(pulled.value) > measure(event.currentTarget as Element).width / 4
    const fast = event.timeStamp - last.at < 60 && last.speed * towards < -fastSwipe
    if (event.type === 'pointerup' && (far || fast) && exists(place.value + towards)) {
      whenSwiped()
      turnTo(place.value + towards)
    }
    touched.value = false
    pulled.value = 0
  }

  return { place, index, indexAt, exists, pulled, touched, jumps, turnTo, show, fingers: { pointerdown: down, pointermove: move, pointerup: up, pointercancel: up } }
}
