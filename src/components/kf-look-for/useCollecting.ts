import { communityApi } from '@/api/community'
import type { Post } from '@/api/records/community'
import { useMark } from '@/composables/useMark'
import { userId } from '@/composables/useUser'
import { toast } from '@/platform'
import { unwrapOkData } from '@/utils/request-guards'
import { showCollected } from './post'

/** Collects a post, or takes it back. */
export function usePostMark() {
  const readMark = ({ id, im_buyer_company_id }: Pick<Post, 'id' | 'im_buyer_company_id'>) => ({ type_id: id, user_id: userId(), im_buyer_company_id })
  return useMark({
    on: post => communityApi.addGiveALikePost(readMark(post)),
    off: post => communityApi.cancelGiveALikePost(readMark(post)),
    isOn: async ({ id }: Pick<Post, 'id' | 'im_buyer_company_id'>) => Boolean(unwrapOkData(await communityApi.postDetails({ id, user_id: userId() })).giveALike),
    texts: ['收藏成功', '已取消收藏'],
  })
}

/** True when the back end did so. A refusal is told. */
export function useQuietCollecting() {
  const setMark = usePostMark()
  return async ({ id, im_buyer_company_id }: Post, wanted: boolean, show?: (isOn: boolean) => void): Promise<boolean> => {
    const { ok, msg } = await setMark({ id, im_buyer_company_id }, wanted, show)
    if (!ok)
      toast(msg)
    return ok
  }
}

/** For cards that show their new state at once. What the back end didn't do is taken back. */
export function useCollecting(done: () => unknown = () => {}) {
  const sendCollect = useQuietCollecting()
  return async function collect(post: Post): Promise<void> {
    await sendCollect(post, !post.giveALike, isOn => showCollected(post, isOn)).finally(done)
  }
}
