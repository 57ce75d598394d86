import { onScopeDispose, ref, watch } from 'vue'
import { saleOrderApi } from '@/api/sale-order'
import { whenEvent, whenShown } from '@/platform'
import { userId } from './useUser'

/** The membership of the signed-in user, one state for the whole app. */
const vipMaskShow = ref(true)
const vipPopShow = ref(false)
const activate = ref('')
let callbackWanted = false
let lastCheck: Promise<void> | undefined
/**
 * A check is under way, so the mask may still cover a member's page, and no membership is offered yet. Stays false for users who
 * had none at the last check.
 */
const isChecking = ref(false)
/** The latest check has failed. The user may have paid for a membership, so none is offered, and a tap repeats the check. */
const isUnknown = ref(false)
let hadNone = false
whenEvent('isVipRefresh', () => hadNone = false)
/** The longest time, in ms, that a list waits for the check. */
const longestWait = 1000

function maskForMembers(): void {
  vipMaskShow.value = true
  activate.value = ''
}
whenEvent('logout-refresh', () => {
  hadNone = isUnknown.value = false
  maskForMembers()
})

async function askMembership(whenMember?: () => unknown): Promise<void> {
  const answer = await saleOrderApi.isVip().catch(() => undefined)
  isUnknown.value = !answer && Boolean(userId()) // a response with `ok: false` counts as no membership
  hadNone = answer?.data === false
  if (!answer?.data)
    return maskForMembers()
  const wasMasked = vipMaskShow.value
  vipMaskShow.value = false
  vipPopShow.value = false
  activate.value = String(answer.msg ?? '').slice(5, 15) // the date on which the membership ends
  if (callbackWanted && !wasMasked)
    whenMember?.()
  callbackWanted = false
}

function begin(check: Promise<void>): void {
  lastCheck = check
  isUnknown.value = false
  isChecking.value = !hadNone
  void check.then(() => isChecking.value &&= lastCheck !== check)
}

/**
 * While `vipMaskShow` is true, a page covers or shortens what only members may see. `vipPopShow` shows the offer of a
 * membership. `whenMember` is for loading the page's list again: it runs when the mask is removed, and after `setIsCb(true)` also
 * when the next check finds a membership.
 */
export function useVipInfo(whenMember?: () => unknown, check = true) {
  whenShown(() => {
    if (!userId())
      maskForMembers()
    else if (check)
      begin(askMembership(whenMember))
  })
  // A list that was loaded before the check ended may have been shortened, as for users without a membership.
  watch(vipMaskShow, isMasked => isMasked || whenMember?.())
  onScopeDispose(() => vipPopShow.value = false)

  return {
    vipMaskShow,
    vipPopShow,
    activate,
    isChecking,
    isUnknown,
    setIsCb(wanted: boolean) {
      callbackWanted = wanted
    },
  }
}

/**
 * Whether the user has no membership, as far as the app knows. Before it says so, it waits for a check that is under way, and
 * repeats one that has failed.
 */
export async function isNoMember(): Promise<boolean> {
  if (isUnknown.value)
    begin(askMembership())
  for (let check; vipMaskShow.value && check !== lastCheck;)
    await (check = lastCheck)
  return vipMaskShow.value
}

/**
 * For a list of which only members see more than the beginning. Call the returned function when the rows have loaded: it tells
 * whether to shorten them. It waits up to a second for the check that is under way, so that a member's list is usually loaded
 * only once. A shortened list is loaded again when the mask is removed.
 */
export function usePaywall(reload: () => unknown, check = true): () => Promise<boolean> {
  let isCut = false
  useVipInfo(() => isCut && reload(), check)
  return async () => isCut = await Promise.race([isNoMember(), new Promise<boolean>(resolve => setTimeout(() => resolve(vipMaskShow.value), longestWait))])
}
