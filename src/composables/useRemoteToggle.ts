import { getCurrentInstance, inject } from 'vue'
import type { ApiResponse, Id, ResponseWithMessage } from '@/api/types'
import { HandledError } from '@/platform'
import { invalidateData } from '@/platform/changes'
import { pageKey } from '@/platform/page-context'
import { blockDoubleTap, recentTap } from '@/platform/taps'
import { useChanging } from './useChanging'

interface RemoteToggle<Target> {
  on: (target: Target) => Promise<ApiResponse>
  off: (target: Target) => Promise<ApiResponse>
  isOn: (target: Target) => Promise<boolean>
  /** What the user reads once it is on, or off, where the back end didn't say so itself. */
  texts: [on: string, off: string]
  /** What stands for the record, where it isn't the `id`. */
  key?: (target: Target) => unknown
}

interface PendingChange { wanted: boolean; done: Promise<ResponseWithMessage> }

/**
 * Sets a mark, such as a follow or a like, or takes it away. A refusal may only mean that it is so already, by a request
 * whose answer got lost or on another phone: what counts is what is true now.
 *
 *   const answer = await mark(shop, true)
 *
 * It needs no `run` of `useBusy`. Taps on several records are all carried out, those on one record in their order; a second
 * tap for what is on its way already ends there. Then the page reads again what it shows. Or a button shows the new state at
 * once, and in the end what is true:
 *
 *   await mark({ id: post.id }, !post.liked, isOn => post.liked = isOn)
 */
export function useRemoteToggle<Target>({ on, off, isOn, texts, key = target => (target as { id?: Id }).id }: RemoteToggle<Target>) {
  const page = getCurrentInstance() ? inject(pageKey, undefined) : undefined
  /** The latest for each record. */
  const pendingChanges = new Map<unknown, PendingChange>()
  /** What is true of each, as far as the back end has said. */
  const marked = new Map<unknown, boolean>()

  async function look(target: Target): Promise<boolean> {
    const isSo = await isOn(target)
    marked.set(key(target), isSo)
    return isSo
  }
  const set = useChanging({ send: on, look, done: texts[0], loading: '' })
  const end = useChanging({ send: off, look: async (target: Target) => !await look(target), done: texts[1], loading: '' })

  async function change(target: Target, wanted: boolean): Promise<ResponseWithMessage> {
    const answer = await (wanted ? set : end)(target)
    if (answer.ok)
      marked.set(key(target), wanted)
    const isSoAlready = !answer.ok && await look(target).then(isOn => isOn === wanted, () => false)
    return isSoAlready ? { ...answer, ok: true, msg: texts[wanted ? 0 : 1] } : answer
  }

  return async (target: Target, wanted: boolean, show?: (isOn: boolean) => void): Promise<ResponseWithMessage> => {
    const record = key(target)
    const before = pendingChanges.get(record)
    if (before?.wanted === wanted)
      throw new HandledError('It is on its way')
    const tap = recentTap()
    if (show)
      blockDoubleTap(tap) // the button says the opposite already, which a double tap doesn't mean
    if (!before)
      marked.set(record, !wanted)
    const done = before ? before.done.catch(() => {}).then(() => change(target, wanted)) : change(target, wanted)
    const pendingChange: PendingChange = { wanted, done }
    pendingChanges.set(record, pendingChange)
    show?.(wanted)
    try {
      return await done
    }
    finally {
      if (pendingChanges.get(record) === pendingChange) {
        pendingChanges.delete(record)
        if (show) {
          show(marked.get(record)!)
        }
        else {
          blockDoubleTap(tap)
          // Once the caller has shown what came of it.
          setTimeout(() => pendingChanges.size || invalidateData(page))
        }
      }
    }
  }
}
