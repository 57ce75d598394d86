import type { Component } from 'vue'
import { markRaw, shallowReactive } from 'vue'
import type { Stop } from './lifetime'
import { stopOnUnmount } from './lifetime'
import type { PageInstance } from './page-context'

/**
 * What lies over all pages: questions, action sheets, pictures, the scanner, a film in full screen.
 * The uppermost takes the phone's back press before any page hears of it.
 */
export interface Layer {
  key: number
  component: Component
  props: Record<string, unknown>
  answer(value?: unknown): void
}

export const layers = shallowReactive<Layer[]>([])
const backHandlers: { run: () => void }[] = []
let lastKey = 0

/** Lets the next back press go to `run` instead of the page, until ended. */
export function interceptBackPress(run: () => void): Stop {
  const taker = { run }
  backHandlers.push(taker)
  return stopOnUnmount(() => void backHandlers.splice(backHandlers.indexOf(taker), 1))
}

/** True when something above the pages used the back press up. */
export function layersInterceptBackPress(): boolean {
  const taker = backHandlers.at(-1)
  taker?.run()
  return taker !== undefined
}

/** Shows a component over all pages until it emits "answer"; a back press, or the end of its `page`, answers with `onBack`. */
export function showLayer<T>(component: Component, props: Record<string, unknown>, onBack: T, page?: PageInstance): Promise<T> {
  return new Promise((resolve) => {
    const layer: Layer = {
      key: ++lastKey,
      component: markRaw(component),
      props,
      answer(value) {
        const place = layers.indexOf(layer)
        if (place < 0)
          return
        layers.splice(place, 1)
        backHandlers.splice(backHandlers.indexOf(leave), 1)
        page?.gone.delete(leave)
        resolve(value as T)
      },
    }
    const leave = { run: () => layer.answer(onBack) }
    backHandlers.push(leave)
    page?.gone.add(leave)
    layers.push(layer)
  })
}
