import type { ResponseWithMessage } from '@/api/types'
import { useBusy } from '@/composables/useBusy'
import type { AppEvents } from '@/platform'
import { abortIfPageLeft, emit, toast, usePage } from '@/platform'
import { leaveOrGoHome } from '@/utils/navigation'

type RefreshEvent = { [name in keyof AppEvents]: AppEvents[name] extends void ? name : never }[keyof AppEvents]

interface AfterSuccess {
  /** The event that is emitted once the page is closed. */
  eventAfterClose?: RefreshEvent
  /** The page that replaces the form. Without it, the app goes back to the previous page. */
  next?: string
}

const pause = 1500

/** Submits a form of bulk trade: shows the result, and leaves the page after a success. */
export function useFormSubmission({ eventAfterClose, next }: AfterSuccess) {
  const page = usePage()
  const { busy, run } = useBusy()

  async function leave() {
    if (!next || !await page.replace(next, pause))
      await leaveOrGoHome(page, next ? 0 : pause)
    if (eventAfterClose)
      (emit as (name: RefreshEvent) => void)(eventAfterClose)
  }

  return {
    busy,
    /** `refuse` can handle a refusal itself, if the user is still on the page. Otherwise a toast shows the message. */
    submitForm: <Data>(send: () => Promise<ResponseWithMessage<Data>>, refuse?: (msg: string) => unknown) => run(async () => {
      const sending = send()
      const isStillOnPage = abortIfPageLeft(sending).then(() => true, () => false)
      const { ok, msg } = await sending
      if (!ok)
        return refuse && await isStillOnPage ? refuse(msg) : toast(msg)
      toast('提交成功', { icon: 'success', ms: pause })
      await leave()
    }),
  }
}
