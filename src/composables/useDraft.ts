import { ask, usePage, whenAppHidden, whenBackPressed } from '@/platform'
import { leaveOrGoHome } from '@/utils/navigation'

interface Draft {
  /** What the user is asked before leaving. */
  question?: { title?: string; text?: string }
  /** Whether anything would be lost. */
  isWorthKeeping?: () => boolean
  /** With `sealDraft`. Missing where everything is stored as it is typed. */
  keep?: () => Promise<unknown>
  drop: () => unknown
  /** What is on its way would be sent once more out of a draft. */
  isSending?: () => boolean
}

/**
 * Asks whether to keep what is filled in when its form is left. Whoever closes the question stays. `leave` is for what
 * else leads away, such as the arrow of a page's own title bar.
 *
 * It is also kept when the app goes to the background, where the phone may end it, as it does while somebody looks for a photo.
 * Whoever publishes the form removes the draft.
 */
export function useDraft({ question = { title: '是否保留当前填写的信息' }, isWorthKeeping = () => true, keep, drop, isSending = () => false }: Draft) {
  const page = usePage()
  let isAsked = false
  let keeping: Promise<unknown> | undefined

  whenAppHidden(() => {
    if (isWorthKeeping() && !isSending())
      keeping = keep?.()
  })

  async function leave(): Promise<void> {
    if (isAsked || isSending())
      return
    isAsked = true
    const answer = isWorthKeeping() ? await ask({ ...question, yes: '保留', no: '不保留' }) : 'no'
    isAsked = false
    if (answer === 'closed')
      return
    await keeping
    await (answer === 'yes' ? keep?.() : drop())
    await leaveOrGoHome(page, 0)
  }

  whenBackPressed(() => {
    void leave()
    return true
  })
  return { leave }
}
