import { beforeEach, expect, it, vi } from 'vitest'
import type { UserInfo } from '@/api/records/user'
import { keepSignedInUser } from './useUser'

const phone = vi.hoisted(() => ({ stored: {} as Record<string, any> }))
vi.mock('@/platform', () => ({
  readStored: (key: string) => phone.stored[key],
  writeStored: (key: string, value: unknown) => phone.stored[key] = value,
  clearStored: (stays: (key: string) => boolean) => Object.keys(phone.stored).filter(key => !stays(key)).forEach(key => delete phone.stored[key]),
  signedInUser: () => String(phone.stored.userInfo?.id ?? ''),
  handPagesTo: async () => {},
  whenStored: () => {},
}))
vi.mock('@/api/buyer-user', () => ({}))
vi.mock('@/api/client', () => ({ refreshAuthorizationHeader: () => {} }))
vi.mock('@/api/session', () => ({ signOut: () => phone.stored = { ...phone.stored, lastUser: '1001', userInfo: undefined } }))

beforeEach(() => void (phone.stored = {}))

const user = (id: number) => ({
  id,
  token: `token ${id}`,
  buyerCompany: { id: 7, legal_person: '周启明', legal_person_id_card: '110101199003070000', id_card_photo_a: 'papers/a.png', id_card_photo_b: 'papers/b.png' },
}) as unknown as UserInfo

it('keeps of identity papers only that there are some', async () => {
  await keepSignedInUser(user(1001))
  expect(phone.stored.userInfo.buyerCompany).toEqual({ id: 7, legal_person: '周启明', id_card_photo_a: '已上传' })
  expect(JSON.stringify(phone.stored)).not.toMatch(/1101|papers/)
})

it('leaves of another user what guards their money and orders, and nothing else', async () => {
  await keepSignedInUser(user(1001))
  const guards = ['unanswered:order:1001', 'payments:1001', 'zurPayHints:1001:5', 'zurStatementPending:1001', 'findCarPublish:1001:7', 'coalBossGuideShown_1001']
  for (const key of [...guards, 'tvq-agent-conversation:1001', 'deviceId'])
    phone.stored[key] = '...'
  await keepSignedInUser(user(1002))
  expect(Object.keys(phone.stored).sort()).toEqual([...guards, 'deviceId', 'userInfo', 'token'].sort())
})
