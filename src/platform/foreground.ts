import { ref } from 'vue'
import type { Listeners, Stop } from './lifetime'
import { listen, notify } from './lifetime'

const shown: Listeners<[]> = new Set()
const hidden: Listeners<[]> = new Set()

/** Whether the app is what the user is looking at. */
export const inForeground = ref(document.visibilityState !== 'hidden')

/** The page stack moves the top page before the app hides and after it shows. */
export const foregroundMoves = { shown() {}, hidden() {} }

export function whenAppShown(run: () => void): Stop {
  return listen(shown, run)
}

export function whenAppHidden(run: () => void): Stop {
  return listen(hidden, run)
}

/** For a native shell and the choosers that cover the whole screen; a browser reports by itself. */
export function setForeground(on: boolean): void {
  if (inForeground.value === on)
    return
  if (on) {
    inForeground.value = true
    notify(shown)
    foregroundMoves.shown()
  }
  else {
    foregroundMoves.hidden()
    inForeground.value = false
    notify(hidden)
  }
}

document.addEventListener('visibilitychange', () => setForeground(document.visibilityState !== 'hidden'))
