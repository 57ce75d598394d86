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
  /** The default messages after switching it on and off. */
  texts: [on: string, off: string]
  /** Returns what identifies the record: by default its `id`. */
  key?: (target: Target) => unknown
}

interface PendingChange { wanted: boolean; done: Promise<ResponseWithMessage> }

/**
 * Switches something on or off, such as a follow or a like. A refusal may only mean that it is in this state already: an earlier
 * response got lost, or it was done on another phone. So the current state decides.
 *
 *   const mark = useRemoteToggle({ on: shopApi.follow, off: shopApi.unfollow, isOn: isFollowed, texts: ['已关注', '已取消'] })
 *   const answer = await mark(shop, true)
 *
 * It doesn't need `run` of `useBusy`: taps on several records are all carried out, and those on one record in their order. A
 * second tap for a change that is already under way throws a `HandledError`. Afterwards the page loads its data again.
 *
 * A button can also show the new state at once, and the old one again if the change fails. The page's data isn't loaded again
 * then:
 *
 *   await mark({ id: post.id }, !post.liked, isOn => post.liked = isOn)
 */
export function useRemoteToggle<Target>({ on, off, isOn, texts, key = target => (target as { id?: Id }).id }: RemoteToggle<Target>) {
  const page = getCurrentInstance() ? inject(pageKey, undefined) : undefined
  /** The latest change of each record, while it is under way. */
  const pendingChanges = new Map<unknown, PendingChange>()
  /** The last known state of each record. */
  const marked = new Map<unknown, boolean>()

  async function verify(target: Target): Promise<boolean> {
    const isSo = await isOn(target)
    marked.set(key(target), isSo)
    return isSo
  }
  const switchOn = useChanging({ send: on, verify, done: texts[0], loading: '' })
  const switchOff = useChanging({ send: off, verify: async (target: Target) => !await verify(target), done: texts[1], loading: '' })

  async function change(target: Target, wanted: boolean): Promise<ResponseWithMessage> {
    const answer = await (wanted ? switchOn : switchOff)(target)
    if (answer.ok)
      marked.set(key(target), wanted)
    const isSoAlready = !answer.ok && await verify(target).then(isOn => isOn === wanted, () => false)
    return isSoAlready ? { ...answer, ok: true, msg: texts[wanted ? 0 : 1] } : answer
  }

  return async (target: Target, wanted: boolean, show?: (isOn: boolean) => void): Promise<ResponseWithMessage> => {
    const record = key(target)
    const before = pendingChanges.get(record)
    if (before?.wanted === wanted)
      throw new HandledError('It is on its way')
    const tap = recentTap()
    if (show)
      blockDoubleTap(tap) // otherwise a double tap would undo the change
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
          // After the caller has shown the result.
          setTimeout(() => pendingChanges.size || invalidateData(page))
        }
      }
    }
  }
}
