import type { Ref } from 'vue'
import { onUnmounted, ref } from 'vue'
import type { Spot } from './zoom'

/** What fingers, or a mouse, do on an element. Positions are relative to its centre. */
interface Moves {
  /** A finger was put down, or one of several was lifted. The distances that follow are measured from here. */
  begin(): void
  drag(way: Spot): void
  /** Two fingers around `spot`, now `growth` times as far apart and moved by `way`. */
  pinch(growth: number, spot: Spot, way: Spot): void
  /** The last finger was lifted, while moving at this speed in pixels per ms. */
  end(speed: Spot): void
  tap(): void
  doubleTap(spot: Spot): void
  /** A long press. */
  press(): void
}

const doubleTapWithin = 250
const stillWithin = 8
const restsAfter = 60
const still: Spot = { x: 0, y: 0 }

export function useGestures(element: Ref<HTMLElement | undefined>, longPressDelay: () => number, moves: Moves) {
  const touched = ref(false)
  const fingers = new Map<number, Spot>()
  let start = { spot: still, spread: 1 }
  let speed = still
  let movedAt = 0
  /** True until the finger moves or rests too long, or a second one joins it. */
  let mayTap = false
  let pressed = false
  let pressTimer: ReturnType<typeof setTimeout>
  let tapTimer: ReturnType<typeof setTimeout> | undefined

  onUnmounted(() => {
    clearTimeout(pressTimer)
    clearTimeout(tapTimer)
  })

  function spotOf(event: PointerEvent): Spot {
    const box = element.value!.getBoundingClientRect()
    return { x: event.clientX - box.x - box.width / 2, y: event.clientY - box.y - box.height / 2 }
  }

  function held(): typeof start {
    const [one, other = one] = [...fingers.values()] as [Spot, Spot?]
    return {
      spot: { x: (one.x + other.x) / 2, y: (one.y + other.y) / 2 },
      spread: Math.hypot(one.x - other.x, one.y - other.y) || 1,
    }
  }

  function begin() {
    start = held()
    speed = still
    moves.begin()
  }

  function pointerdown(event: PointerEvent) {
    element.value!.setPointerCapture(event.pointerId)
    fingers.set(event.pointerId, spotOf(event))
    begin()
    touched.value = true
    pressed = false
    mayTap = fingers.size === 1
    clearTimeout(pressTimer)
    if (mayTap)
      pressTimer = setTimeout(press, longPressDelay())
  }

  function press() {
    mayTap = false
    pressed = true
    moves.press()
  }

  function pointermove(event: PointerEvent) {
    const last = fingers.get(event.pointerId)
    if (!last || pressed)
      return
    const spot = spotOf(event)
    const passed = Math.max(1, event.timeStamp - movedAt)
    speed = { x: (spot.x - last.x) / passed, y: (spot.y - last.y) / passed }
    movedAt = event.timeStamp
    fingers.set(event.pointerId, spot)
    const now = held()
    const way = { x: now.spot.x - start.spot.x, y: now.spot.y - start.spot.y }
    if (fingers.size > 1)
      return moves.pinch(now.spread / start.spread, start.spot, way)
    if (mayTap && Math.hypot(way.x, way.y) < stillWithin)
      return
    mayTap = false
    clearTimeout(pressTimer)
    moves.drag(way)
  }

  function pointerup(event: PointerEvent) {
    if (!fingers.delete(event.pointerId))
      return
    clearTimeout(pressTimer)
    if (fingers.size)
      return begin()
    touched.value = false
    if (pressed)
      swallowClick()
    moves.end(event.timeStamp - movedAt > restsAfter ? still : speed)
    if (mayTap && event.type === 'pointerup')
      tap()
  }

  function tap() {
    if (tapTimer) {
      clearTimeout(tapTimer)
      tapTimer = undefined
      return moves.doubleTap(start.spot)
    }
    tapTimer = setTimeout(() => {
      tapTimer = undefined
      moves.tap()
    }, doubleTapWithin)
  }

  return { touched, fingers: { pointerdown, pointermove, pointerup, pointercancel: pointerup } }
}

/** Swallows the click that follows a long press: something may have opened under the finger, and lifting it must not tap that. */
export function swallowClick() {
  const swallow = (event: Event) => event.stopPropagation()
  const stop = () => removeEventListener('click', swallow, true)
  addEventListener('click', swallow, true)
  // The next touch is a new tap.
  addEventListener('pointerdown', stop, { capture: true, once: true })
  setTimeout(stop, 50)
}
