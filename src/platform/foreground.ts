import { ref, watch } from 'vue'
import type { Listeners, Stop } from './lifetime'
import { listen, notify } from './lifetime'

const shown: Listeners<[]> = new Set()
const hidden: Listeners<[]> = new Set()

/** Whether the app is what the user is looking at. */
export const inForeground = ref(document.visibilityState !== 'hidden')

/** Set by the page stack. The top page is hidden before the listeners for a hidden app run, and shown after those for a shown one. */
export const foregroundHooks = { shown() {}, hidden() {} }

export function whenAppShown(run: () => void): Stop {
  return listen(shown, run)
}

export function whenAppHidden(run: () => void): Stop {
  return listen(hidden, run)
}

const leavesWithin = 1000

/** After another app was opened: completes when the user is back, or has not left at all. */
export async function untilForeground(): Promise<void> {
  await new Promise(resolve => setTimeout(resolve, leavesWithin))
  if (!inForeground.value)
    await new Promise<void>(resolve => watch(inForeground, () => resolve(), { once: true }))
}

/** Called when the browser shows or hides the page, and by the simulated phone. */
export function setForeground(on: boolean): void {
  if (inForeground.value === on)
    return
  if (on) {
    inForeground.value = true
    notify(shown)
    foregroundHooks.shown()
  }
  else {
    foregroundHooks.hidden()
    inForeground.value = false
    notify(hidden)
  }
}

document.addEventListener('visibilitychange', () => setForeground(document.visibilityState !== 'hidden'))
