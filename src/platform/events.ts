import type { Listeners, Stop } from './lifetime'
import { listen, notify } from './lifetime'

/** The app's events by name, each with its payload (void for none). Each module adds its own with `declare module`, next to its code. */
export interface AppEvents {}
export type Payload<K extends keyof AppEvents> = AppEvents[K] extends void ? [] : [payload: AppEvents[K]]
/**
 * The names of the events with a payload of this type. The page that opens a picker can tell it under which name to emit the
 * result.
 */
export type EventWith<P> = { [K in keyof AppEvents]: AppEvents[K] extends P ? K : never }[keyof AppEvents]

const events = new Map<PropertyKey, Listeners<unknown[]>>()

/** Runs the listeners at once, hidden pages included. */
export function emit<K extends keyof AppEvents>(name: K, ...payload: Payload<K>): void {
  notify<unknown[]>(events.get(name) ?? new Set(), ...payload)
}

export function whenEvent<K extends keyof AppEvents>(name: K, run: (...payload: Payload<K>) => void, once = false): Stop {
  if (!events.has(name))
    events.set(name, new Set())
  const stop = listen(events.get(name)!, (...payload) => {
    if (once)
      stop()
    run(...payload as Payload<K>)
  })
  return stop
}
