import { computed, reactive, ref } from 'vue'
import type { ApiResponse, Id } from '@/api/types'
import { useBusy } from '@/composables/useBusy'
import { useChanging } from '@/composables/useChanging'
import { toast, useTimers } from '@/platform'

interface Action<Row> {
  rows: () => readonly Row[]
  /** Whether the record still allows the action. If a colleague was quicker, the dialog closes. */
  isPossible: (row: Row) => boolean
  send: (payload: { id: Id }) => Promise<ApiResponse>
  /** Reads whether the action was carried out. */
  verify: (payload: { id: Id }) => Promise<boolean>
  done: string
  /** How long the dialog stays open after the action has succeeded, in ms. */
  pause?: number
}

/** An action on a record in a seller's list that has to be confirmed in a `<BvUniModal>`. */
export function useConfirmedAction<Row extends { id: Id }>({ rows, isPossible, pause = 0, ...sending }: Action<Row>) {
  const asked = ref<Id>()
  const { run } = useBusy()
  const { after } = useTimers()
  const send = useChanging(sending)

  return reactive({
    isAsked: computed(() => rows().some(row => row.id === asked.value && isPossible(row))),
    ask: ({ id }: Row) => void (asked.value = id),
    close: () => void (asked.value = undefined),
    confirm: () => run(async () => {
      const id = asked.value!
      const answer = await send({ id })
      toast(answer.msg)
      if (!answer.ok)
        return
      if (pause)
        await new Promise<void>(resolve => after(pause, resolve))
      if (asked.value === id) // the user may have opened the dialog for another record
        asked.value = undefined
    }),
  })
}
