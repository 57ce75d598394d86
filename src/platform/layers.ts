import type { Component } from 'vue'
import { markRaw, shallowReactive } from 'vue'
import type { Stop } from './lifetime'
import { stopOnUnmount } from './lifetime'
import type { PageInstance } from './page-context'

/**
 * Something shown above all pages, such as a dialog, an action sheet, pictures, the scanner or a video in full screen. The
 * topmost layer gets the phone's back press before any page does.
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

/** Sends back presses to `run` instead of the page, until stopped. */
export function interceptBackPress(run: () => void): Stop {
  const handler = { run }
  backHandlers.push(handler)
  return stopOnUnmount(() => void backHandlers.splice(backHandlers.indexOf(handler), 1))
}

/** Passes a back press to the topmost handler above the pages. False when there is none. */
export function layersInterceptBackPress(): boolean {
  const handler = backHandlers.at(-1)
  handler?.run()
  return handler !== undefined
}

/** Shows a component above all pages until it emits "answer". A back press, or closing its `page`, answers with `onBack`. */
export function showLayer<T>(component: Component, props: Record<string, unknown>, onBack: T, page?: PageInstance): Promise<T> {
  return new Promise((resolve) => {
    const layer: Layer = {
      key: ++lastKey,
      component: markRaw(component),
      props,
      answer(value) {
        const index = layers.indexOf(layer)
        if (index < 0)
          return
        layers.splice(index, 1)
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
