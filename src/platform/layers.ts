import type { Component } from 'vue'
import { markRaw, shallowReactive } from 'vue'
import type { Stop } from './lifetime'
import { endsWithComponent } from './lifetime'
import type { OpenPage } from './page-context'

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
const backTakers: { run: () => void }[] = []
let lastKey = 0

/** Lets the next back press go to `run` instead of the page, until ended. */
export function takeBackPress(run: () => void): Stop {
  const taker = { run }
  backTakers.push(taker)
  return endsWithComponent(() => void backTakers.splice(backTakers.indexOf(taker), 1))
}

/** True when something above the pages used the back press up. */
export function layersTakeBackPress(): boolean {
  const taker = backTakers.at(-1)
  taker?.run()
  return taker !== undefined
}

/** Shows a component over all pages until it emits "answer"; a back press, or the end of its `page`, answers with `onBack`. */
export function showLayer<T>(component: Component, props: Record<string, unknown>, onBack: T, page?: OpenPage): Promise<T> {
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
        backTakers.splice(backTakers.indexOf(leave), 1)
        page?.gone.delete(leave)
        resolve(value as T)
      },
    }
    const leave = { run: () => layer.answer(onBack) }
    backTakers.push(leave)
    page?.gone.add(leave)
    layers.push(layer)
  })
}
