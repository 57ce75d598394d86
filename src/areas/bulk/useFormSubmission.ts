import type { ResponseWithMessage } from '@/api/types'
import { useBusy } from '@/composables/useBusy'
import type { AppEvents } from '@/platform'
import { abortIfPageLeft, emit, toast, usePage } from '@/platform'
import { leaveOrGoHome } from '@/utils/navigation'

type Refreshing = { [name in keyof AppEvents]: AppEvents[name] extends void ? name : never }[keyof AppEvents]

interface Ending {
  /** Raised once the page has gone. */
  raises?: Refreshing
  /** Stands in place of the form then; else it goes back. */
  next?: string
}

const pause = 1500

/** Ends the forms of bulk trade: says what came of them, and goes on once they are done. */
export function useFormSubmission({ raises, next }: Ending) {
  const page = usePage()
  const { busy, run } = useBusy()

  async function leave() {
    if (!next || !await page.replace(next, pause))
      await leaveOrGoHome(page, next ? 0 : pause)
    if (raises)
      (emit as (name: Refreshing) => void)(raises)
  }

  return {
    busy,
    /** `refuse` may answer a refusal in its own way, where the user has stayed. */
    submitForm: <Data>(send: () => Promise<ResponseWithMessage<Data>>, refuse?: (msg: string) => unknown) => run(async () => {
      const sending = send()
      const stays = abortIfPageLeft(sending).then(() => true, () => false)
      const { ok, msg } = await sending
      if (!ok)
        return refuse && await stays ? refuse(msg) : toast(msg)
      toast('提交成功', { icon: 'success', ms: pause })
      await leave()
    }),
  }
}
