/*
 * Runs the payment password, withdrawal and card rules through the server's own fetch, without
 * opening a port. Each test starts from a reset world and a fresh sign-in, whose token send adds
 * to later requests. The control routes stand in for what a user can't do through the app, such as
 * moving the clock, reading stored records or setting a password directly.
 */
import { beforeEach, expect, it } from 'vitest'
import { fetch } from '../../server'

let token = ''

/**
 * Leaving out the body makes a GET request; any body, even an empty object, makes a POST.
 */
async function send(path: string, body?: unknown) {
  const response = await fetch(new Request(`http://portal${path}`, {
    method: body === undefined ? 'GET' : 'POST',
    headers: { cookie: 'sample-world=refusals', authorization: token },
    body: body === undefined ? undefined : JSON.stringify(body),
  }))
  return response.json()
}

const ask = (path: string, body?: unknown) => send(`/sample/prod/buyer_portal/fund_account/${path}`, body)
const records = (name: string) => send(`/control/records/${encodeURIComponent(name)}`)
const cardsOf = async (account: number) => (await records('bank cards')).filter(({ account_id }: any) => account_id === account)

beforeEach(async () => {
  await send('/control/reset', {})
  token = (await send('/control/sign-in', { phone: '13800000003' })).token
})

it('pays out only to the company\'s own cards, with the password, and no more than there is', async () => {
  const [own] = await cardsOf(2003)
  const [foreign] = await cardsOf(2011)
  const withdraw = async (change: object) => (await ask('add_member_withdrawal_order', { amount: '100.5', id: own.id, password: '135790', ...change })).msg
  // Compared again after all the refusals, to show that none of them moved money.
  const before = await ask('get_fund_account')

  expect(await withdraw({})).toContain('还没有设置支付密码')
  await send('/control/do', { group: '支付密码', id: 2003, action: '设置支付密码', text: '135790' })
  // The card and amount are checked before the password, so these three refusals use up no tries
  // and the loop below still starts at 4 left.
  expect(await withdraw({ id: foreign.id })).toBe('请选择本企业已绑定的银行卡')
  expect(await withdraw({ amount: '250500.01' })).toBe('可提现余额不足')
  expect(await withdraw({ amount: '0.001' })).toBe('提现金额有误，最多两位小数')
  for (let left = 4; left > 0; left--)
    expect(await withdraw({ password: '000000' })).toBe(`支付密码错误，还可以输入${left}次`)
  expect(await withdraw({ password: '000000' })).toContain('已锁定')
  // Even the right password is refused during the lock.
  expect(await withdraw({})).toContain('支付密码已锁定')
  expect(await ask('get_fund_account')).toEqual(before)

  // The lock lasts 3 hours, or 180 minutes, so 181 is just past it.
  await send('/control/clock', { forward: 181 })
  expect(await withdraw({})).toBe('提现申请已提交')
  expect(JSON.stringify(await records('payment passwords'))).not.toContain('135790')
})

it('accepts a new password only after a code sent to the user\'s own phone', async () => {
  const set = async () => (await ask('set_fund_account_password?password=135790')).msg
  expect((await ask('set_verification_code?mobile=13800000002')).ok).toBe(false)
  await ask('set_verification_code?mobile=13800000003')
  const [{ code }] = await records('sms codes')
  const check = async () => (await ask(`get_verification_code?phone=13800000003&code=${code}`)).ok
  expect(await set()).toContain('短信验证已过期')
  expect(await check()).toBe(true)
  expect(await check(), 'the first response may have got lost').toBe(true)
  // Entering the code allows setting a password for 10 minutes; 11 is just past that.
  await send('/control/clock', { forward: 11 })
  expect(await set()).toContain('短信验证已过期')
  expect(await check(), 'it has expired').toBe(false)
})

it('lets only the owner set the password and bind cards', async () => {
  const { phone } = (await records('users')).find(({ id }: any) => id === 1011)
  token = (await send('/control/sign-in', { phone })).token
  // This user works for company 2003 without owning it, so the refusals come from the role and not
  // from a missing account.
  await send('/sample/prod/buyer_portal/buyer_company/switch_buyer_company', { company_id: 2003 })
  const before = await records('bank cards')
  for (const path of [`set_verification_code?mobile=${phone}`, 'set_fund_account_password?password=135790'])
    expect((await ask(path)).msg).toBe('只有店主可以设置支付密码')
  for (const path of ['add_member_bind_card', 'add_personal_fund_account', 'add_enterprise_fund_account'])
    expect((await ask(path, {})).msg).toBe('只有店主可以绑定银行卡')
  expect(await records('bank cards')).toEqual(before)
})
