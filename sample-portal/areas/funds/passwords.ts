import { Buffer } from 'node:buffer'
import { randomBytes, scryptSync, timingSafeEqual } from 'node:crypto'
import { control } from '../../control'
import { answer, get, refuse } from '../../portal'
import type { UserCall } from '../../portal'
import { collection, now } from '../../records'
import { findCodeProblem, sendCode } from '../../sms'
import { findOwnerProblem } from '../accounts/companies'
import type { User } from '../accounts/users'
import { accountOf, accounts, noAccount } from './accounts'

/** The six digits themselves are never stored. */
interface PaymentPassword {
  /** The id of the account. */
  id: number
  salt: string
  hash: string
  /** Wrong tries that count towards the lock. */
  wrong: number
  lockedUntil: number
}

const passwords = collection<PaymentPassword>('payment passwords')

const hashOf = (digits: string, salt: string) => scryptSync(digits, salt, 32, { N: 4096 })

function setPassword(account: number, digits: string) {
  const salt = randomBytes(16).toString('hex')
  passwords.add({ id: account, salt, hash: hashOf(digits, salt).toString('hex'), wrong: 0, lockedUntil: 0 })
}

const tries = 5
const hoursLocked = 3

/** What is wrong with the payment password that a user typed for a holder's account; undefined when it is right. */
export function findPasswordProblem(holder: number | undefined, typed: unknown): string | undefined {
  const account = accountOf(holder)
  const password = account && passwords.get(account.id)
  if (!password)
    return account ? '还没有设置支付密码，请在输入密码时点击“忘记密码？”进行设置' : noAccount
  if (password.lockedUntil > now().getTime())
    return `支付密码已锁定，请${Math.ceil((password.lockedUntil - now().getTime()) / 3_600_000)}小时后再试，或重新设置`
  const isRight = timingSafeEqual(hashOf(String(typed), password.salt), Buffer.from(password.hash, 'hex'))
  password.wrong = isRight ? 0 : password.wrong + 1
  if (isRight)
    return undefined
  if (password.wrong < tries)
    return `支付密码错误，还可以输入${tries - password.wrong}次`
  Object.assign(password, { wrong: 0, lockedUntil: now().getTime() + hoursLocked * 3_600_000 })
  return `支付密码错误${tries}次，已锁定${hoursLocked}小时，您也可以重新设置`
}

// ---- Setting a password, which only the owner can do, after entering an SMS code

const findRightsProblem = ({ user, company }: UserCall) => findOwnerProblem(user, company, '设置支付密码')

const purpose = '支付密码'
const minutesProven = 10

/** Users who have entered a right code, and until when they may set a password. The same code is accepted again, since the response may get lost. */
const proofs = collection<{ id: number; code: string; until: number }>('proofs for payment passwords')

const isProven = (user: User) => (proofs.get(user.id)?.until ?? 0) > now().getTime()

get('/fund_account/set_verification_code', (call) => {
  const { user, query } = call
  const problem = findRightsProblem(call)
  if (problem)
    return refuse(problem)
  if (query.mobile !== user.phone)
    return refuse('验证码只能发送到登录手机号')
  const seconds = sendCode(user.phone, purpose)
  return seconds < 60 ? refuse(`验证码已发送，请${seconds}秒后再试`) : answer(null, '验证码已发送')
})

get('/fund_account/get_verification_code', ({ user, query: { phone, code } }) => {
  if (phone !== user.phone)
    return refuse('手机号与登录手机号不一致')
  if (isProven(user) && proofs.get(user.id)!.code === code)
    return answer()
  const problem = findCodeProblem(user.phone, purpose, code)
  if (problem)
    return refuse(problem)
  proofs.add({ id: user.id, code: code!, until: now().getTime() + minutesProven * 60_000 })
  return answer()
})

get('/fund_account/set_fund_account_password', (call) => {
  const { user, company, query: { password = '' } } = call
  const account = accountOf(company?.id)
  const problem = account ? findRightsProblem(call) : noAccount
  if (problem)
    return refuse(problem)
  if (!isProven(user))
    return refuse('短信验证已过期，请返回重新获取验证码')
  if (!/^\d{6}$/.test(password))
    return refuse('支付密码应为6位数字')
  setPassword(account!.id, password)
  return answer(null, '设置成功')
})

control('支付密码', {
  rows: () => accounts.all(),
  title: ({ sub_acct_name }) => sub_acct_name,
  state: ({ id }) => passwords.get(id) ? '已设置' : '未设置',
  actions: { 设置支付密码: { question: '6位数字', run: ({ id }, digits) => setPassword(id, digits) } },
})
