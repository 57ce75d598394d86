import { getCurrentInstance, onUnmounted } from 'vue'

/** Ends something that was begun: a listener, a timer, a mask. Ending it twice does nothing. */
export type Stop = () => void

/** Makes `end` run once at most, and with the component whose set-up begins it. */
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
