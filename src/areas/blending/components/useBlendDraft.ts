import { onUnmounted } from 'vue'
import type { BlendType } from '@/api/records/blending'
import { signedInUser, whenHidden } from '@/platform'
import type { BlendingDraft } from './drafts'
import { readBlendingDraft, removeBlendingDraft, writeBlendingDraft } from './drafts'

/**
 * Keeps what is typed whenever the page is left, and gives the way back to it. `read` gives nothing where nothing is
 * entered; once `isDone`, there is nothing to come back to.
 */
export function useBlendDraft(kind: BlendType, read: () => Omit<BlendingDraft, 'type' | 'updatedAt'> | undefined, isDone: () => boolean) {
  let owner = signedInUser()
  /** The stored draft is this visit's, not one that waits from an earlier one. */
  let isOurs = false

  function keep() {
    owner ||= signedInUser()
    const draft = isDone() ? undefined : read()
    if (draft)
      isOurs = writeBlendingDraft(kind, { type: kind, updatedAt: Date.now(), ...draft }, owner)
    else if (isOurs || isDone())
      remove()
  }

  function remove() {
    if ([owner, ''].includes(signedInUser()))
      removeBlendingDraft(kind)
  }

  whenHidden(keep)
  onUnmounted(keep) // a page that closes is not hidden first

  return {
    remove,
    restore(): BlendingDraft | null {
      const draft = readBlendingDraft(kind)
      isOurs = Boolean(draft)
      return draft
    },
  }
}
