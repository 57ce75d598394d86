import { ask, usePage, whenBackPressed } from '@/platform'
import { leaveOrGoHome } from '@/utils/navigation'

interface Draft {
  /** What the user is asked before leaving. */
  question?: { title?: string; text?: string }
  /** Whether anything would be lost. */
  isWorthKeeping?: () => boolean
  keep: () => unknown
  drop: () => unknown
  /** What is on its way would be sent once more out of a draft. */
  isSending?: () => boolean
}

/**
 * Asks whether to keep what is filled in when its form is left. Whoever closes the question stays. `leave` is for what
 * else leads away, such as the arrow of a page's own title bar. `writeDraft` keeps the draft for its owner alone.
 */
export function useDraft({ question = { title: '是否保留当前填写的信息' }, isWorthKeeping = () => true, keep, drop, isSending = () => false }: Draft) {
  const page = usePage()
  let isAsked = false

  async function leave(): Promise<void> {
    if (isAsked || isSending())
      return
    isAsked = true
    const answer = isWorthKeeping() ? await ask({ ...question, yes: '保留', no: '不保留' }) : 'no'
    isAsked = false
    if (answer === 'closed')
      return
    await (answer === 'yes' ? keep() : drop())
    await leaveOrGoHome(page, 0)
  }

  whenBackPressed(() => {
    void leave()
    return true
  })
  return { leave }
}
