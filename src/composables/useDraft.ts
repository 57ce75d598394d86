import type { Ref } from 'vue'
import { watch } from 'vue'
import type { SealedKey } from '@/platform'
import { ask, dropDraft, readSealedDraft, signedInUser, usePage, whenBackPressed, writeSealedDraft } from '@/platform'
import { leaveOrGoHome } from '@/utils/navigation'

interface Draft<Form> {
  /** The storage key of the draft. Its value in `StoredValues` must be a text. */
  key: SealedKey
  /** What has been filled in. Undefined when there is nothing worth keeping. */
  form: () => Form | undefined
  /**
   * The question to the user before leaving: whether to keep the draft. Without a question, the draft is always kept, and the
   * page goes back as usual.
   */
  question?: { title?: string; text?: string }
  /** Whether the question is asked. By default, when anything is filled in. */
  asks?: () => boolean
  /** The form is being sent, and can't be left. */
  busy?: Readonly<Ref<boolean>>
}

/**
 * Stores a form as an encrypted draft while it is being filled in, so that it isn't lost when the app is closed or the session
 * ends. Another user can't restore a user's draft.
 *
 *     const draft = useDraft({ key: 'letter', form: () => letter.value.text ? letter.value : undefined, question: { text: '是否保留' }, busy })
 *     void draft.restore().then(kept => letter.value = kept ?? letter.value)
 *
 * When the form is emptied, the draft is deleted. If a form isn't emptied after it was sent, call `end`.
 */
export function useDraft<Form extends object>({ key, form, question, asks = () => form() !== undefined, busy }: Draft<Form>) {
  const page = usePage()
  let owner = signedInUser()
  let isTouched = false
  let isEnded = false
  let isAsked = false

  watch(form, (filled, before) => {
    if (!filled && !before)
      return
    isTouched = true
    isEnded = false
    owner ||= signedInUser()
    if (filled)
      void writeSealedDraft(key, filled, owner)
    else
      dropDraft(key)
  }, { deep: true })

  /** Deletes the draft. If the form is changed again, there is a new one. */
  function end(): void {
    isEnded = true
    dropDraft(key)
  }

  /**
   * Asks the question and leaves the page, unless the user closes the question. The phone's back key does this by itself; call it
   * for any other way out, such as the arrow of the page's own title bar.
   */
  async function leave(): Promise<void> {
    if (isAsked || (busy?.value && !isEnded))
      return
    isAsked = true
    const answer = !isEnded && asks() ? await ask({ ...question, yes: '保留', no: '不保留' }) : 'yes'
    isAsked = false
    if (answer === 'closed')
      return
    if (answer === 'no')
      end()
    await leaveOrGoHome(page, 0)
  }

  if (question) {
    whenBackPressed(() => {
      void leave()
      return true
    })
  }

  return {
    leave,
    end,
    /** Returns the signed-in user's draft, unless the form has been filled in meanwhile. */
    async restore(): Promise<Form | undefined> {
      const draft = await readSealedDraft<Form>(key)
      return isTouched ? undefined : draft
    },
  }
}
