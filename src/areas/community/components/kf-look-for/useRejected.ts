import { shallowRef } from 'vue'
import { communityApi } from '@/api/community'
import type { Post } from '@/api/records/community'
import type { Id } from '@/api/types'
import { useBusy } from '@/composables/useBusy'
import { useChanging } from '@/composables/useChanging'
import { emit, signedInUser, toast } from '@/platform'

declare module '@/platform/events' {
  interface AppEvents {
    /** The user has deleted a post of theirs. */
    postDeleted: Id
  }
}

export function usePostRemoval() {
  const send = useChanging({
    send: communityApi.deletePost,
    /** The post is deleted once its details can no longer be read. */
    verify: async ({ id }) => !(await communityApi.postDetails({ id, user_id: signedInUser() })).data,
    done: '删除成功',
  })
  return async ({ id }: { id: Id }) => {
    const answer = await send({ id })
    if (answer.ok)
      emit('postDeleted', id)
    return answer
  }
}

/** The user's own posts that didn't pass the review. */
export function useRejected() {
  const rejected = shallowRef<Post[]>([])
  const { run } = useBusy()
  const sendRemoval = usePostRemoval()

  async function readRejected(): Promise<void> {
    const { ok, data } = await communityApi.getUnPassedPostList()
    rejected.value = ok && Array.isArray(data) ? data : []
  }

  const removeRejected = ({ id }: Post) => run(async () => {
    const { ok, msg } = await sendRemoval({ id })
    toast(msg, { icon: ok ? 'success' : undefined })
    if (ok)
      rejected.value = rejected.value.filter(post => post.id !== id)
  })

  return { rejected, readRejected, removeRejected }
}
