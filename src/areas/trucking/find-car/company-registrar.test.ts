/*
 * Checks that a company is created first and then made the current one, with fake steps instead of
 * a server. Both requests go through next, which logs the call, lets meanwhile change the
 * signed-in user, and returns a prepared answer or a success. Tests steer this through user,
 * answers and meanwhile, and read the order of the requests from calls.
 */
import { beforeEach, expect, it } from 'vitest'
import { newStore } from '@/components/registration/store-form'
import { createCompanyRegistrar } from './company-registrar'

const form = { ...newStore(), company_name: ' 神木温暖煤炭店 ', realityAddress: '陕西省榆林市神木市', detailAddress: ' 物流园8号 ' }

let user: string
let calls: string[]
/** The responses of the next steps. A step without one succeeds. */
let answers: Record<string, any>
let meanwhile: () => void

function next(step: string, done: unknown) {
  calls.push(step)
  // Runs before the response is returned, so a change of user here looks like one that happened
  // during the request.
  meanwhile()
  const answer = answers[step] ?? { ok: true, msg: '', data: done }
  // An answer is used up by one call, so a retry succeeds unless the test prepares another.
  delete answers[step]
  return answer
}

const make = () => createCompanyRegistrar({
  create: async ({ company_name, detail_address }) => next('create', { id: 7, company_name, detail_address }),
  switchTo: async company => next(`switch to ${company}`, { id: user, buyerCompany: { id: company } }),
  readUser: () => user ? { id: user } : undefined,
})

beforeEach(() => {
  user = '12'
  calls = []
  answers = {}
  meanwhile = () => {}
})

it('creates a company and switches to it', async () => {
  await expect(make()(form, true)).resolves.toBe(true)
  expect(calls).toEqual(['create', 'switch to 7'])
})

it('only switches if the company exists already, but creates a new one for another user', async () => {
  // The same registrar serves all the calls here, because it remembers the created company between
  // them.
  const register = make()
  answers['switch to 7'] = { ok: false, msg: '' }
  await expect(register(form, true)).rejects.toThrow('企业已创建，切换失败，请重试')
  // A response with ok but without a current company still counts as a failed switch, and its
  // message is passed on.
  answers['switch to 7'] = { ok: true, msg: '稍后再试', data: {} }
  await expect(register(form, true)).rejects.toThrow('稍后再试')
  expect(calls).toEqual(['create', 'switch to 7', 'switch to 7'])
  user = '13'
  await register(form, true)
  // The first three calls belong to user 12. The new 'create' shows that user 13 doesn't take over
  // the company left from the failed switches.
  expect(calls.slice(3)).toEqual(['create', 'switch to 7'])
})

it('stops if another user has signed in meanwhile', async () => {
  meanwhile = () => user = '13'
  await expect(make()(form, true)).rejects.toThrow('登录账号已变更，请重新操作')
  expect(calls).toEqual(['create'])
  // Without a user the call is refused before any request, so meanwhile gets no chance to set one.
  user = ''
  await expect(make()(form, true)).rejects.toThrow('请先登录')
})

it('runs once at a time', async () => {
  const register = make()
  const [first, second] = [register(form, true), register(form, true)]
  expect(await Promise.all([first, second])).toEqual([true, false])
  // Both calls come from the first registration. The second returned false without a request.
  expect(calls).toHaveLength(2)
})

it.each([
  [{}, false, '请阅读并同意Kalvora商家隐私政策'],
  [{ company_name: ' ' }, true, '请输入企业（煤厂）名称'],
  [{ realityAddress: '' }, true, '请选择实际经营地址'],
  [{ detailAddress: ' ' }, true, '请输入详细地址'],
])('refuses %j with consent %s: %s', async (fault, agreed, text) => {
  await expect(make()({ ...form, ...fault }, agreed)).rejects.toThrow(text)
  expect(calls).toEqual([])
})

it('passes on why a company was refused', async () => {
  answers.create = { ok: false, msg: '已有个人店' }
  await expect(make()(form, true)).rejects.toThrow('已有个人店')
  // A success without data has no id to switch to, and with no message either, the general text is
  // used.
  answers.create = { ok: true, msg: '', data: null }
  await expect(make()(form, true)).rejects.toThrow('企业创建失败，请重试')
})
