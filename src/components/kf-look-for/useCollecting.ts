import { communityApi } from '@/api/community'
import type { Post } from '@/api/records/community'
import type { Id } from '@/api/types'
import { readStored, toast } from '@/platform'
import { showCollected } from './post'

/** Collects a post, or takes it back; true when the back end did so. A refusal is told. */
export async function sendCollect({ id, im_buyer_company_id }: Post, wanted: boolean): Promise<boolean> {
  const { ok, msg } = await communityApi[wanted ? 'addGiveALikePost' : 'cancelGiveALikePost']({
    type_id: id,
    user_id: readStored('userInfo')?.id,
    im_buyer_company_id,
  })
  if (!ok)
    toast(msg)
  return ok
}

/** For cards that show their new state at once (`kf-look-for2`): call it with the post before it changes. What the back end didn't do is taken back. */
export function useCollecting(done: () => unknown = () => {}) {
  /** The changes under way, each giving the state that holds after it. */
  const underWay = new Map<Id, Promise<boolean>>()

  return async function collect(post: Post): Promise<void> {
    const wanted = !post.giveALike
    const before = underWay.get(post.id) ?? Promise.resolve(!wanted)
    const after = before.then(async held => await sendCollect(post, wanted).catch(() => false) ? wanted : held)
    underWay.set(post.id, after)
    const holds = await after
    if (underWay.get(post.id) !== after)
      return
    underWay.delete(post.id)
    showCollected(post, holds)
    await done()
  }
}
