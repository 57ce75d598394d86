import { beforeEach, expect, it, vi } from 'vitest'
import { useQuoteFollow } from './useQuoteFollow'

const phone = vi.hoisted(() => ({ heard: [] as ((change: object) => void)[], toasts: [] as string[], sent: [] as unknown[], answers: [] as (() => Promise<object>)[], held: [] as object[] }))
vi.mock('@/platform', () => ({
  emit: (_: string, change: object) => phone.heard.forEach(run => run(change)),
  whenEvent: (_: string, run: () => void) => phone.heard.push(run),
  toast: (text: string) => phone.toasts.push(text),
}))
vi.mock('./useUser', () => ({ userId: () => 7 }))
vi.mock('@/api/quotation', () => {
  const answer = async (body: unknown) => {
    phone.sent.push(body)
    return phone.answers.shift()!()
  }
  const list = async () => ({ ok: true, data: [...phone.held] })
  return { quotationApi: { addQuoteFollow: answer, deleteQuoteFollow: answer, getBlockCoalFollowList: list, getCoalPriceFollowList: list } }
})

beforeEach(() => Object.values(phone).forEach(list => list.length = 0))

it('an unfollow waits for the follow before it, and every row of the mine shows the outcome', async () => {
  const rows: { supplier_id: number; follow?: number | string }[] = [{ supplier_id: 1 }, { supplier_id: 1 }, { supplier_id: 2 }]
  const follow = useQuoteFollow(() => 4, () => rows)
  phone.answers.push(async () => ({ ok: true, data: 55 }), async () => ({ ok: true }))
  const first = follow(rows[0]!, true)
  expect(rows.map(row => Boolean(row.follow))).toEqual([true, true, false])
  await Promise.all([first, follow(rows[1]!, false)])
  expect(phone.sent).toEqual([{ type: 4, buyer_id: 7, follow_target_id: 1 }, { id: 55 }])
  expect(rows.map(row => row.follow)).toEqual([undefined, undefined, undefined])
})

it('after a refusal or a lost response, the button shows what is true', async () => {
  const rows = [{ supplier_id: 1, follow: 9 }]
  const follow = useQuoteFollow(() => 1, () => rows)
  phone.held.push({ supplier_id: 1, follow: 9 })
  phone.answers.push(async () => ({ ok: false, msg: '系统维护中' }), () => Promise.reject(new Error('没有网络')), async () => ({ ok: false, msg: '没有关注' }))
  await follow(rows[0]!, false)
  await follow(rows[0]!, false)
  expect([rows[0]!.follow, phone.toasts]).toEqual([9, ['系统维护中', '没有提交成功，请重试']])
  phone.held.length = 0 // the request without a response was carried out after all
  await follow(rows[0]!, false)
  expect([rows[0]!.follow, phone.toasts.at(-1)]).toEqual([undefined, '取消关注成功'])
})

it('a follow whose id the back end didn\'t return is looked up before it is deleted', async () => {
  const rows: { supplier_id: number; follow?: number | string }[] = [{ supplier_id: 1 }]
  const follow = useQuoteFollow(() => 1, () => rows)
  phone.answers.push(async () => ({ ok: true }), async () => ({ ok: true }))
  await follow(rows[0]!, true)
  phone.held.push({ supplier_id: 1, follow: 77 })
  await follow(rows[0]!, false)
  expect([phone.sent.at(-1), rows[0]!.follow]).toEqual([{ id: 77 }, undefined])
})
