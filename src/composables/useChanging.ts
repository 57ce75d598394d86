import type { Send, Sending } from './sending'
import { useVerifiedSend } from './sending'

interface Changing<Payload, Data, Secret> extends Sending<Payload, Data, Secret> {
  /** Whether it is so now, or the record that proves it. Fails when that can't be told. */
  look: (payload: Payload) => Promise<Data | boolean | null | undefined>
  /** For what does harm when it is done twice, as a payment: under this name it outlives the page and the app. */
  keepAs?: string
}

/**
 * Changes what can be looked up, as a state, or whether something is there. When no answer comes, it is done if it is so now.
 * A mark that a user sets and takes away has `useRemoteToggle`.
 *
 *   const cancel = useChanging({
 *     send: (id: Id) => orderApi.cancel({ id }),
 *     look: async id => unwrapOkData(await orderApi.read({ id })).status === '已取消',
 *   })
 *   const { ok, msg } = await cancel(order.id)
 */
export const useChanging = <Payload, Data = unknown, Secret = void>({ look, keepAs, ...sending }: Changing<Payload, Data, Secret>): Send<Payload, Data, Secret> =>
  useVerifiedSend(sending, { find: look, keepAs })
