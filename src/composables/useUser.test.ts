import { beforeEach, expect, it, vi } from 'vitest'
import type { UserInfo } from '@/api/records/user'
import { signOut } from '@/api/session'
import { readDraft, readStored, writeDraft, writeStored } from '@/platform'
import { completeLogin, refetchUser, storeUser, useSameCompany } from './useUser'

const backEnd = vi.hoisted(() => ({ getBuyerUser: async (): Promise<unknown> => undefined }))
vi.mock('@/platform', async () => ({
  ...await import('@/platform/storage'),
  ...await import('@/platform/seal'),
  emit: () => {},
  handPagesTo: async () => {},
  withLoadingBar: (work: unknown) => work,
  toastAndStop: (text: string) => { throw new Error(text) },
  abortIfPageLeft: (work: unknown) => work,
}))
vi.mock('@/api/buyer-user', () => ({ buyerUserApi: backEnd }))
vi.mock('@/api/client', () => ({ refreshAuthorizationHeader: () => {} }))

/** What somebody would find in the phone's storage. */
let stored: Record<string, string>
beforeEach(() => {
  stored = Object.create({
    getItem(this: Record<string, string>, key: string) { return Object.hasOwn(this, key) ? this[key] : null },
    setItem(this: Record<string, string>, key: string, text: string) { this[key] = text },
    removeItem(this: Record<string, string>, key: string) { delete this[key] },
  })
  vi.stubGlobal('localStorage', stored)
})

const user = (id: number, company = 7) => ({
  id,
  token: `token ${id}`,
  buyerCompany: { id: company, legal_person: '周启明', legal_person_id_card: '110101199003070000', id_card_photo_a: 'papers/a.png', id_card_photo_b: 'papers/b.png' },
}) as unknown as UserInfo

it('stores no identity papers, only that there are some', async () => {
  await completeLogin(user(1001))
  expect(readStored('userInfo')!.buyerCompany).toEqual({ id: 7, legal_person: '周启明', id_card_photo_a: '已上传' })
  expect(JSON.stringify(stored)).not.toMatch(/110101199003070000|papers/)
})

it('hides a user\'s data after they sign out, and restores it when they are back', async () => {
  await completeLogin(user(1001))
  writeStored('deviceId', 'phone')
  writeStored('payments:1001', {})
  writeStored('coalBossGuideShown_1001', 1)
  const said = { sessionId: 'a', messages: [] }
  const leave = () => {
    writeStored('sousuo', ['焦煤 15400002222'])
    writeDraft('tvq-agent-conversation:1001', said)
    writeDraft('settlementType', '转账打卡')
    signOut()
  }
  leave()
  const staying = ['deviceId', 'payments:1001', 'coalBossGuideShown_1001']
  await expect.poll(() => Object.keys(stored)).toEqual([...staying, 'lastUser', 'leftByUser'])
  expect(Object.values(stored).join()).not.toMatch(/15400002222|转账|sessionId/)

  writeStored('sousuo', ['块煤'])
  writeDraft('settlementType', '现金支付') // while nobody is signed in
  await completeLogin(user(1001))
  expect([readStored('sousuo'), readDraft('tvq-agent-conversation:1001'), readDraft('settlementType')]).toEqual([['焦煤 15400002222'], said, '现金支付'])

  leave()
  writeDraft('settlementTime', '24小时以内') // by a guest
  await completeLogin(user(1002)) // begins before the data of the last user is encrypted
  expect(Object.keys(stored).sort()).toEqual([...staying, 'settlementTime', 'settlementTime:owner', 'userInfo', 'token'].sort())
  expect(readDraft('settlementTime')).toBe('24小时以内')
})

it('doesn\'t overwrite a company that was changed while the user was being loaded', async () => {
  await completeLogin(user(1001))
  backEnd.getBuyerUser = async () => {
    storeUser(user(1001, 8))
    return { ok: true, data: user(1001, 7) }
  }
  await refetchUser()
  expect(readStored('userInfo')!.buyerCompany!.id).toBe(8)
})

it('lets a form through only if the back end still names the company that it was opened for', async () => {
  storeUser(user(1001, 7))
  const requireSameCompany = useSameCompany()
  const tell = (answer?: unknown) => void vi.spyOn(backEnd, 'getBuyerUser').mockResolvedValue(answer)
  tell({ ok: true, data: user(1001, 7) })
  await requireSameCompany()
  tell()
  await expect(requireSameCompany()).rejects.toThrow('没有提交成功，请重试')
  tell({ ok: true, data: user(1001, 8) })
  await expect(requireSameCompany()).rejects.toThrow('当前企业已切换，请重新打开页面')
})
