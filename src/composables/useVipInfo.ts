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
/** While it goes on, a mask may lie over a member's page: a membership is offered to those alone of whom it is known that they had none. */
const isChecking = ref(false)
/** The latest check brought no answer: who has paid for a membership is offered none, and a tap asks again. */
const isUnknown = ref(false)
let hadNone = false
whenEvent('isVipRefresh', () => hadNone = false)
/** Longer no list waits to know what its reader may see. */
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
  isUnknown.value = !answer && Boolean(userId()) // a refusal says that they have none
  hadNone = answer?.data === false
  if (!answer?.data)
    return maskForMembers()
  const isNews = vipMaskShow.value
  vipMaskShow.value = false
  vipPopShow.value = false
  activate.value = String(answer.msg ?? '').slice(5, 15) // the end of the membership
  if (callbackWanted && !isNews)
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
 * While `vipMaskShow`, a screen covers and cuts what only members may see; `vipPopShow` invites to the membership.
 * `whenMember` loads the screen's list anew: once the mask is lifted, or with the next check after `setIsCb(true)`.
 */
export function useVipInfo(whenMember?: () => unknown, check = true) {
  whenShown(() => {
    if (!userId())
      maskForMembers()
    else if (check)
      begin(askMembership(whenMember))
  })
  // A list that came before the answer was cut, as for whoever is no member.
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

/** Whether whoever looks is no member, as soon as the check that is under way has told. One that failed is made again. */
export async function isNoMember(): Promise<boolean> {
  if (isUnknown.value)
    begin(askMembership())
  for (let check; vipMaskShow.value && check !== lastCheck;)
    await (check = lastCheck)
  return vipMaskShow.value
}

/**
 * For a list of which only members see more than the beginning: tells, once the rows have come, whether to cut them. It waits a second for the check
 * that is under way, so a member's list is read once. What was cut is loaded anew when the mask is lifted.
 */
export function usePaywall(reload: () => unknown, check = true): () => Promise<boolean> {
  let isCut = false
  useVipInfo(() => isCut && reload(), check)
  return async () => isCut = await Promise.race([isNoMember(), new Promise<boolean>(resolve => setTimeout(() => resolve(vipMaskShow.value), longestWait))])
}
