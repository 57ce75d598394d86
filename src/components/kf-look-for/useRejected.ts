import { shallowRef } from 'vue'
import { communityApi } from '@/api/community'
import type { Post } from '@/api/records/community'
import { useBusy } from '@/composables/useBusy'
import { useSending } from '@/composables/useSending'
import { signedInUser, toast } from '@/platform'

export const usePostRemoval = () => useSending({
  send: communityApi.deletePost,
  /** Refused, or without data: nobody can read it any more. */
  look: async ({ id }) => !(await communityApi.postDetails({ id, user_id: signedInUser() })).data,
  done: '删除成功',
})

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
      await readRejected()
  })

  return { rejected, readRejected, removeRejected }
}
