import type { Send, Sending } from './sending'
import { useVerifiedSend } from './sending'

interface Changing<Payload, Data, Secret> extends Sending<Payload, Data, Secret> {
  /** Whether the change is in effect now, or the record that proves it. Throws when that can't be found out. */
  verify: (payload: Payload) => Promise<Data | boolean | null | undefined>
  /**
   * For a change that does harm when it is made twice, such as a payment. A request without a response is stored under this name,
   * so that it isn't forgotten when the page or the app is closed.
   */
  keepAs?: string
}

/**
 * For a change that can be looked up afterwards, such as a new status, or something added or deleted. When no response comes,
 * `verify` tells whether the change was made. For something that users switch on and off, there is `useRemoteToggle`.
 *
 *   const cancel = useChanging({
 *     send: (id: Id) => orderApi.cancel({ id }),
 *     verify: async id => unwrapOkData(await orderApi.read({ id })).status === '已取消',
 *   })
 *   const { ok, msg } = await cancel(order.id)
 */
export const useChanging = <Payload, Data = unknown, Secret = void>({ verify, keepAs, ...sending }: Changing<Payload, Data, Secret>): Send<Payload, Data, Secret> =>
  useVerifiedSend(sending, { find: verify, keepAs })
