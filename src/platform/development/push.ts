import type { Listeners } from '../lifetime'
import { listen, notify } from '../lifetime'
import { readDevice } from '../device'
import type { Push, PushMessage } from '../push'
import { settings } from './settings'

const listeners: Listeners<[message: PushMessage]> = new Set()

export function deliver(message: PushMessage): void {
  if (message.type !== 'click')
    settings.notifications++
  notify(listeners, message)
}

export const push: Push = {
  clientId: async () => readDevice().id,
  whenMessage: run => listen(listeners, run),
  clear: () => void (settings.notifications = 0),
}
