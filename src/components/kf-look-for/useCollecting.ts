import { communityApi } from '@/api/community'
import type { Post } from '@/api/records/community'
import { useRemoteToggle } from '@/composables/useRemoteToggle'
import { userId } from '@/composables/useUser'
import { toast } from '@/platform'
import { unwrapOkData } from '@/utils/request-guards'
import { showCollected } from './post'

/** Collects a post, or undoes that. */
export function usePostCollection() {
  const toRequest = ({ id, im_buyer_company_id }: Pick<Post, 'id' | 'im_buyer_company_id'>) => ({ type_id: id, user_id: userId(), im_buyer_company_id })
  return useRemoteToggle({
    on: post => communityApi.addGiveALikePost(toRequest(post)),
    off: post => communityApi.cancelGiveALikePost(toRequest(post)),
    isOn: async ({ id }: Pick<Post, 'id' | 'im_buyer_company_id'>) => Boolean(unwrapOkData(await communityApi.postDetails({ id, user_id: userId() })).giveALike),
    texts: ['收藏成功', '已取消收藏'],
  })
}

/** For cards that show their new state at once. If the change fails, they show the old one again, with a message. */
export function useCollecting(done: (post: Post) => unknown = () => {}) {
  const setCollected = usePostCollection()
  return async function collect(post: Post): Promise<void> {
    const { id, im_buyer_company_id, giveALike } = post
    const { ok, msg } = await setCollected({ id, im_buyer_company_id }, !giveALike, isOn => showCollected(post, isOn)).finally(() => void done(post))
    if (!ok)
      toast(msg)
  }
}
