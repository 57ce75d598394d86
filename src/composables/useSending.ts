import { RequestError } from '@/api/request-transport'
import type { ApiResponse } from '@/api/types'
import { ask, readStored, signedInUser, toast, toastAndStop, ToldError, withMask, writeStored } from '@/platform'
import { requireUploads } from './uploads'

declare module '@/platform/storage' {
  interface StoredValues {
    /** The last wish of this kind and user that was sent and not answered. */
    [key: `unanswered:${string}`]: unknown
  }
}

export interface Sending<Wish, Data> {
  send: (wish: Wish) => Promise<ApiResponse<Data>>
  /**
   * What became of a wish that got no answer: the record that the back end now holds, or just whether it was done.
   * Fails when that can't be told.
   */
  look: (wish: Wish) => Promise<Data | boolean | undefined>
  /** What the user reads when it was done all the same. */
  done?: string
  /**
   * For what makes something new each time, such as an order: asks whether this wish is to be sent too, since the last
   * one turns out to be done. Without it a repetition does no harm.
   */
  again?: (last: Wish) => string
  /** Under this name the wish outlives the page and the app. */
  keepAs?: string
}

/** For looks: whether a record holds what was wished. What the back end leaves out is empty. */
export const holds = (record: object | null | undefined, wish: object): boolean => Boolean(record)
  && Object.entries(wish).every(([field, value]) => String((record as Record<string, unknown>)[field] ?? '') === String(value ?? ''))

const longestLook = 15_000

const undone = '没有提交成功，请重试'

/** The back end has heard the wish and won't fulfil it, or it was never sent. */
const isRefused = (error: unknown) => !(error instanceof RequestError) || (error.status !== undefined && error.status < 500)

/**
 * Sends what must not be done twice. No answer doesn't mean that nothing was done: before a wish can be sent again, the
 * app looks what became of it and says so. Gives the answer, or one like it; every other end is a failure that the user
 * was told of, so that the caller may just stop.
 *
 *   const save = useSending({ send: deliveryAddressApi.addBuyInfoAddress, look: isAmongOwnAddresses })
 *   const answer = await save(address)
 */
export function useSending<Wish, Data = unknown>({ send, look, done = '操作成功', again, keepAs }: Sending<Wish, Data>): (wish: Wish) => Promise<ApiResponse<Data>> {
  let unanswered: Wish | undefined
  const key = () => `unanswered:${keepAs}:${signedInUser()}` as const
  const last = () => keepAs ? readStored(key()) as Wish | undefined : unanswered
  const note = (wish?: Wish) => void (keepAs ? writeStored(key(), wish) : unanswered = wish)

  async function confirm(text: string, yes: string, no: string): Promise<void> {
    if (await ask({ text, yes, no }) !== 'yes')
      throw new ToldError(no)
  }

  async function find(wish: Wish): Promise<ApiResponse<Data> | undefined> {
    const tooLate = new Promise<never>((_, reject) => setTimeout(reject, longestLook))
    const found = await withMask('正在核实结果', () => Promise.race([look(wish), tooLate]))
    if (!found)
      return undefined
    note()
    return { ok: true, msg: done, data: found as Data }
  }

  /** The answer to the last wish, if it was the same and is done. */
  async function settleLast(wish: Wish): Promise<ApiResponse<Data> | undefined> {
    const earlier = last()
    const isSame = JSON.stringify(earlier) === JSON.stringify(wish)
    if (earlier === undefined || !(isSame || again))
      return undefined
    const found = await find(earlier).catch(() => 'unknown' as const)
    if (found === 'unknown') {
      if (again)
        await confirm('上次提交没有收到结果，现在也查不到。\n再次提交可能会重复。', '仍要提交', '稍后再试')
      return undefined
    }
    if (found && !isSame) {
      await confirm(again!(earlier), '再次提交', '不用了')
      return undefined
    }
    return found
  }

  return async (wish) => {
    requireUploads()
    const settled = await settleLast(wish)
    if (settled)
      return settled
    // Noted before it leaves: the app may be closed while it is on its way.
    note(wish)
    try {
      const answer = await withMask('提交中', () => send(wish))
      note()
      return answer
    }
    catch (error) {
      if (isRefused(error)) {
        note()
        throw error instanceof RequestError && !error.told ? toastAndStop(undone) : error
      }
    }
    toast('') // that the network fails is not the last word
    return await find(wish).catch(() => toastAndStop('没有收到结果，再次提交时会先核实')) ?? toastAndStop(undone)
  }
}
