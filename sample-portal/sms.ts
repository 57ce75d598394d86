import { randomInt } from 'node:crypto'
import { collection, now } from './records'

interface SmsCode {
  /** The purpose and the phone number: a code is valid for one purpose only. */
  id: string
  phone: string
  purpose: string
  code: string
  sent: number
  wrong: number
}

const minutesValid = 5
const secondsBetween = 60

/** Shown on the control page; codes are never logged. */
export const smsCodes = collection<SmsCode>('sms codes')

const keyOf = (phone: string, purpose: string) => `${purpose} ${phone}`

/** Sends a code, unless the last one is less than a minute old. Returns the seconds until another one can be requested. */
export function sendCode(phone: string, purpose: string): number {
  const id = keyOf(phone, purpose)
  const last = smsCodes.get(id)
  const age = last ? (now().getTime() - last.sent) / 1000 : Infinity
  if (age >= 0 && age < secondsBetween)
    return Math.ceil(secondsBetween - age)
  smsCodes.remove(id)
  smsCodes.add({ id, phone, purpose, code: String(randomInt(10_000)).padStart(4, '0'), sent: now().getTime(), wrong: 0 })
  return secondsBetween
}

/** What is wrong with a typed code; undefined when it is right. A right code can be used again: the response may get lost. */
export function findCodeProblem(phone: string, purpose: string, typed: unknown): string | undefined {
  const sent = smsCodes.get(keyOf(phone, purpose))
  if (!sent || now().getTime() - sent.sent > minutesValid * 60_000)
    return '验证码已过期，请重新获取'
  if (sent.wrong >= 5)
    return '错误次数过多，请重新获取验证码'
  if (sent.code !== String(typed)) {
    sent.wrong++
    return '验证码错误'
  }
}
