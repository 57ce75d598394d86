import { shallowRef } from 'vue'
import { communityApi } from '@/api/community'
import type { Post } from '@/api/records/community'
import { useBusy } from '@/composables/useBusy'
import { toast } from '@/platform'

/** The user's own posts that didn't pass the review. */
export function useRejected() {
  const rejected = shallowRef<Post[]>([])
  const { run } = useBusy()

  async function readRejected(): Promise<void> {
    const { ok, data } = await communityApi.getUnPassedPostList()
    rejected.value = ok && Array.isArray(data) ? data : []
  }

  const removeRejected = ({ id }: Post) => run(async () => {
    const { ok, msg } = await communityApi.deletePost({ id })
    toast(msg, { icon: ok ? 'success' : undefined })
    if (ok)
      await readRejected()
  })

  return { rejected, readRejected, removeRejected }
}
