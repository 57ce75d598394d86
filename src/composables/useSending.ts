import { isRefused, LateError, RequestError, UnsentError } from '@/api/request-transport'
import type { ApiResponse, Id } from '@/api/types'
import { ask, signedInUser, toast, toastAndStop, ToldError, withMask } from '@/platform'
import { tellChange } from '@/platform/changes'
import { randomHex32 } from '@/platform/random'
import { seal, unseal } from '@/platform/seal'
import { bears, holds, isSame, marksOf } from '@/utils/sent-values'
import type { GuardKey, Sent } from './unanswered'
import { mayStillCome, noteSilence, useUnanswered } from './unanswered'
import { requireUploads } from './uploads'

/*
 * SENDS WHAT CHANGES SOMETHING. Only the back end's own word decides: an answer with `ok`, or a refusal of the request itself.
 * After anything else, a gateway's 504 too, it may have been done or may still be: the app then looks what became of the wish,
 * and looks again before the same is sent anew. What comes back is the answer, or one like it. Every other end is a failure
 * that the user was told of, so the caller just stops:
 *
 *   const submit = () => run(async () => {        // `run` of `useBusy`
 *     const answer = await save(wish)
 *     toast(answer.msg)
 *     if (answer.ok)
 *       await leave(1500)
 *   })
 *
 * A page says how to look, in one of four ways.
 *
 * 1. `record` for SAVING A RECORD: reads it. It is compared with the whole wish, here and by no page; "600.0" is 600. What it
 *    doesn't hold (who sends it, when) isn't part of the wish: add it in `send`.
 *
 *      const save = useSending({
 *        send: (company: CompanyForm) => companyApi.save({ ...company, owner_id: signedInUser() }),
 *        record: async ({ id }) => unwrapOkData(await companyApi.read(id)),
 *        done: '保存成功',
 *      })
 *
 * 2. `newest` for MAKING SOMETHING NEW, even if it equals what was made yesterday: lists the latest of its kind, whatever is
 *    wished. It is read before and after, and only a record that came in between counts, also when the app was closed
 *    meanwhile. The list may tell less than the wish. Rename fields that have another name there, and leave out those that the
 *    back end writes in its own way. `keepAs` names the kind; where every order or article has its own, add its id.
 *
 *      const publish = useSending({
 *        send: (post: PostForm) => communityApi.addPost(post),
 *        newest: () => pageRows(communityApi.ownPosts({ page: 1, size: 10 })),
 *        keepAs: 'post',
 *        again: made => `“${made.title}”已经发布。\n还要再发布一次吗？`,
 *      })
 *
 * 3. `look` for ALL THAT DOES NO HARM WHEN IT IS DONE TWICE, as a mark, a deletion, a new state: tells whether it is so now.
 *
 *      const unfollow = useSending({ send: shopApi.unfollow, look: async ({ id }) => !await isFollowed(id), done: '已取消关注' })
 *
 *    For a mark that is on or off there is `useMark`. With `keepAs` also for what would do harm, such as a payment.
 *
 * 4. `repeats` for WHAT THE BACK END MAKES ONCE OF EACH REQUEST ID: it is sent again, which tells what became of it.
 *
 *      const offer = useSending({ send: (load: Load, { id }) => loadApi.add({ ...load, number: id }), repeats: true, keepAs: 'load' })
 *
 * WHAT WOULD DO HARM WHEN IT IS DONE TWICE has `keepAs`. It is written down before it leaves, or it doesn't leave, and the user
 * is asked before it is sent again while nobody can tell what became of it.
 *
 * A REQUEST ID is made here. It stays the same until the back end has decided, however often the wish is sent or corrected,
 * also when the app was closed (with `keepAs`):
 *
 *        send: (source: Source, { id }) => freightApi.addSource({ ...source, sourceNo: id }),
 *        newId: () => `KLV${Date.now()}`,        // unless 32 hexadecimal digits will do
 *
 * AN OPEN ANSWER is accepted, but nobody knows yet whether it will be done. `isOpen` tells it, and `look` may say 'open'. What
 * comes back then isn't `ok` and has `isOpen`; `msg` says that the result is still to come.
 *
 *      const cancel = useSending({
 *        send: (trip: { id: Id }) => tripApi.cancel(trip),
 *        isOpen: ({ data }) => data.state === 'PENDING',
 *        look: async (trip) => {
 *          const { state } = unwrapOkData(await tripApi.readCancellation(trip))
 *          return state === 'PENDING' ? 'open' : state === 'CANCELLED'
 *        },
 *      })
 *
 * MONEY WITH A PASSWORD: what must be neither kept nor compared, as a password or a code, is the second argument. (Money that
 * WeChat takes is for `pay` in src/utils/payment.ts.)
 *
 *      const withdraw = useSending({
 *        send: (wish: { card: Id; amount: string }, { secret }: Call<string>) => fundsApi.withdraw({ ...wish, password: secret }),
 *        newest: async () => (await readWithdrawals()).map(({ id, trade_amount }) => ({ id, amount: trade_amount })),
 *        keepAs: 'withdrawal',
 *      })
 *      const answer = await withdraw({ card: card.id, amount: '600.0' }, password)
 *
 * A line in `tests/changes` then walks the change through refusals, double taps and lost answers.
 */

export interface Call<Secret = unknown> {
  /** Of this wish, however often it is sent. */
  readonly id: string
  readonly secret: Secret
}

export type SentAnswer<Data> = ApiResponse<Data> & { isOpen?: true }

interface Sends<Wish, Data, Secret> {
  send: (wish: Wish, call: Call<Secret>) => Promise<ApiResponse<Data>>
  /** What the user reads when it was done although the answer got lost, when it is not so, and when nobody can tell yet. */
  done?: string
  undone?: string
  unclear?: string
  /** Whether an accepted wish is still undecided. */
  isOpen?: (answer: ApiResponse<Data>) => boolean
  newId?: () => string
  /** Covers the page while it is sent; an empty text doesn't, for buttons that show the wish at once. */
  loading?: string
}

interface Saves<Wish> {
  record: (wish: Wish) => Promise<object | null | undefined>
  newest?: never
  look?: never
  repeats?: never
  keepAs?: never
  again?: never
}

interface Makes<Row> {
  newest: () => Promise<readonly Row[]>
  keepAs: string
  /** Asks whether one more is to be made, since the last one turns out to be done. */
  again?: (made: Row) => string
  record?: never
  look?: never
  repeats?: never
}

interface Changes<Wish, Data> {
  /** Whether it is so now, or the record that proves it. Fails when that can't be told. */
  look: (wish: Wish, call: Pick<Call, 'id'>) => Promise<Data | boolean | 'open' | null | undefined>
  /** Under this name the wish and its request id outlive the page and the app. */
  keepAs?: string
  record?: never
  newest?: never
  repeats?: never
  again?: never
}

interface Repeats<Wish> {
  /**
   * Gives what goes under the id that is still open: what was sent before, which lies sealed on the phone, or what is wished
   * now. Just true when the back end refuses anything else under an id that it knows.
   */
  repeats: true | ((earlier: Wish | undefined, wish: Wish) => Promise<Wish>)
  /** A name, or a key of its own. */
  keepAs: string | { key: GuardKey }
  record?: never
  newest?: never
  look?: never
  again?: never
}

/** It was sent, no answer came, and nothing proves that it was done. After any other failure the same user knows that it was not. */
export class UnansweredError extends ToldError {}

const longestLook = 15_000
const betweenLooks = 2000

const undoneText = '没有提交成功，请重试'
const unclearText = '没有收到结果，再次提交时会先核实'
const unkeptText = '未提交，请检查手机存储空间后重试'
const openText = '已提交，正在等待处理结果'
const doubtText = '上次提交没有收到结果，现在也查不到。\n再次提交可能会重复。'
const againText = '您上次提交的已经成功。\n还要再提交一次吗？'

function inTime<T>(work: Promise<T>): Promise<T> {
  const tooLate = new Promise<never>((_, reject) => setTimeout(() => reject(new LateError('')), longestLook))
  return Promise.race([work, tooLate])
}

async function confirm(text: string, yes: string, no: string): Promise<void> {
  if (await ask({ text, yes, no }) !== 'yes')
    throw new ToldError(no)
}

export function useSending<Wish, Data = unknown, Row extends { id?: Id } = { id?: Id }, Secret = void>(
  options: Sends<Wish, Data, Secret> & (Saves<Wish> | Makes<Row> | Changes<Wish, Data> | Repeats<Wish>),
): (wish: Wish, secret: Secret) => Promise<SentAnswer<Data>> {
  const { send, done = '操作成功', undone, unclear = unclearText, isOpen, newId = randomHex32, loading = '提交中', record, newest, look, repeats, keepAs, again = () => againText } = options
  const unansweredOf = useUnanswered(keepAs)
  /** Sent by this page, whose user has just read that a second try looks first. */
  const own = new Set<string>()

  const isWaiting = (data?: Data): SentAnswer<Data> => ({ ok: false, isOpen: true, msg: openText, data: data! })

  /** The record that proves it, or just whether it was done. */
  async function find(wish: Wish, { id, marks, before, isHeard }: Sent): Promise<unknown> {
    if (look)
      return look(wish, { id })
    if (record) {
      const held = await record(wish)
      return holds(held, wish as object) && held
    }
    if (!before)
      throw new Error('Nobody knows which records are new')
    const fresh = (await newest!()).filter(row => !before.includes(row.id!))
    const made = fresh.find(row => Object.values(row).includes(id) || bears(row, marks))
    if (!made && (isHeard || fresh.length))
      throw new Error('It may have become another record than expected, or isn\'t listed yet')
    return made
  }

  /** What is there already. On a dead line nothing is sent; a list that only fails keeps nobody from ordering. */
  async function readIds(): Promise<Id[] | undefined> {
    try {
      return (await inTime(newest!())).map(({ id }) => id!)
    }
    catch (error) {
      if (error instanceof RequestError && error.status === undefined)
        toastAndStop(undone ?? undoneText)
    }
  }

  async function submit(wish: Wish, secret: Secret): Promise<SentAnswer<Data>> {
    requireUploads()
    const user = signedInUser()
    const unanswered = unansweredOf(user)
    const marks = marksOf(wish)

    /** The answer that didn't come, nothing when the wish was not done, or 'unclear'. */
    async function findAnswer(sent: Sent, looks = 1): Promise<SentAnswer<Data> | undefined | 'unclear'> {
      const found = await withMask('正在核实结果', async () => {
        for (let left = looks; ; left--) {
          const found = await inTime(find(wish, sent)).catch(() => 'unclear' as const)
          if (found || left <= 1)
            return found
          await new Promise(resolve => setTimeout(resolve, betweenLooks))
        }
      })
      if (found === 'unclear')
        return found
      if (found === 'open') {
        unanswered.note({ ...sent, isHeard: true })
        return isWaiting()
      }
      if (found)
        unanswered.settle(sent)
      return found ? { ok: true, msg: done, data: found as Data } : undefined
    }

    /** Looks what became of an earlier try. Gives its answer when nothing more is to be sent, or the try when it is still open. */
    async function settleEarlier(earlier: Sent): Promise<{ answer?: SentAnswer<Data>; last?: Sent }> {
      const mayCome = keepAs && !earlier.isHeard && mayStillCome(earlier)
      const answer = await findAnswer(earlier, mayCome ? 3 : 1)
      if (answer === 'unclear' || (!answer && mayCome)) {
        if (keepAs)
          await confirm(doubtText, '仍要提交', '稍后再试')
        return { last: earlier }
      }
      if (!answer && !earlier.isHeard)
        return { last: earlier }
      if (!answer) { // it was decided against
        unanswered.settle(earlier)
        return {}
      }
      if (!newest || (own.has(earlier.id) && isSame(earlier.marks, marks)))
        return { answer }
      await confirm(again(answer.data as unknown as Row), '再次提交', '不用了')
      return {}
    }

    /** The same wish, or for new things any. As long as it may still be done, what follows goes under its id. */
    const earlier = unanswered.read().find(sent => newest || repeats || isSame(sent.marks, marks))
    const { answer, last } = earlier && !repeats ? await settleEarlier(earlier) : { last: earlier }
    if (answer)
      return answer
    if (last && typeof repeats === 'function')
      wish = await repeats(await unseal<Wish>(last.sealed), wish)

    const sent: Sent = { id: newId(), ...last, marks }
    /** Nothing came of this try. What was sent before it may still be done. */
    const takeBack = () => void (last ? unanswered.note(last) : unanswered.settle(sent))
    own.add(sent.id)
    try {
      const deliver = async () => {
        if (newest && !last)
          sent.before = await readIds()
        if (typeof repeats === 'function')
          sent.sealed = await seal(wish)
        if (!unanswered.note(sent)) // before it leaves: the app may be closed while it is on its way
          toastAndStop(unkeptText)
        const answer = await send(wish, { id: sent.id, secret })
        if (typeof answer?.ok !== 'boolean')
          throw new RequestError('The answer is not the back end\'s')
        return answer
      }
      const answer = await (loading ? withMask(loading, deliver, { blocks: true }) : deliver())
      if (answer.ok && isOpen?.(answer)) {
        unanswered.note({ ...sent, isHeard: true })
        return isWaiting(answer.data)
      }
      if (answer.ok || repeats)
        unanswered.settle(sent)
      else
        takeBack()
      return answer
    }
    catch (error) {
      if (!isRefused(error))
        noteSilence(sent)
      if (signedInUser() !== user)
        throw error
      if (isRefused(error)) {
        if (!repeats || error instanceof UnsentError) // else the same id may be known all the same
          takeBack()
        throw error instanceof UnsentError || (error instanceof RequestError && !error.told) ? toastAndStop(undone ?? undoneText) : error
      }
      toast('') // that the network fails is not the last word
      const answer = repeats ? undefined : await findAnswer(sent)
      if (typeof answer === 'object')
        return answer
      const text = (!answer && undone) || unclear
      toast(text, { ms: 3000 })
      throw new UnansweredError(text, { cause: error })
    }
  }

  return (wish, secret) => submit(wish, secret).finally(tellChange)
}
