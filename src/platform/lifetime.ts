import { getCurrentInstance, onUnmounted } from 'vue'

/** Ends something that was begun: a listener, a timer, a mask. Ending it twice does nothing. */
export type Stop = () => void

/** Returns a function that runs `end`, at most once. `end` also runs when the component that is being set up is unmounted. */
export function stopOnUnmount(end: () => void): Stop {
  let ended = false
  const stop = () => {
    if (!ended) {
      ended = true
      end()
    }
  }
  if (getCurrentInstance())
    onUnmounted(stop)
  return stop
}

export type Listeners<T extends unknown[]> = Set<{ run: (...values: T) => unknown }>

/** Adds a listener; the same function added twice is two listeners. */
export function listen<T extends unknown[]>(listeners: Listeners<T>, run: (...values: T) => unknown): Stop {
  const listener = { run }
  listeners.add(listener)
  return stopOnUnmount(() => listeners.delete(listener))
}

/** Runs every listener in the order of registering; one that throws is logged and the others still run. */
export function notify<T extends unknown[]>(listeners: Listeners<T>, ...values: T): void {
  for (const listener of [...listeners]) {
    try {
      if (listeners.has(listener))
        listener.run(...values)
    }
    catch (error) {
      console.error(error)
    }
  }
}
