import type { Ref } from 'vue'
import { watch } from 'vue'
import type { SealedKey } from '@/platform'
import { ask, dropDraft, readSealedDraft, signedInUser, usePage, whenBackPressed, writeSealedDraft } from '@/platform'
import { leaveOrGoHome } from '@/utils/navigation'

interface Draft<Form> {
  /** Where it lies on the phone: a text of `StoredValues`. */
  key: SealedKey
  /** What is filled in; nothing where nobody would miss it. */
  form: () => Form | undefined
  /** What the user is asked before leaving. Without it the draft stays in any case, and the page leads back by itself. */
  question?: { title?: string; text?: string }
  /** Whether it is asked: by itself, when anything is filled in. */
  asks?: () => boolean
  /** The form is being sent, and can't be left. */
  busy?: Readonly<Ref<boolean>>
}

/**
 * Keeps a form while it is filled in, sealed and for whoever began it, though the phone ends the app or the session ends.
 *
 *     const draft = useDraft({ key: 'letter', form: () => letter.value.text ? letter.value : undefined, question: { text: '是否保留' }, busy })
 *     void draft.restore().then(kept => letter.value = kept ?? letter.value)
 *
 * An emptied form has no draft. One that was sent and isn't emptied calls `end`.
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

  /** Nothing is left to be continued, unless the form is changed again. */
  function end(): void {
    isEnded = true
    dropDraft(key)
  }

  /** Asks first. For what leads away besides the phone's back key, as the arrow of a page's own title bar. Whoever closes the question stays. */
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
    /** What was left by whoever is signed in, unless the form has been filled in meanwhile. */
    async restore(): Promise<Form | undefined> {
      const draft = await readSealedDraft<Form>(key)
      return isTouched ? undefined : draft
    },
  }
}
