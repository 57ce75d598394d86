import { randomUUID } from 'node:crypto'
import { moment } from '../clock'
import { collection } from '../records'

export interface User {
  id: number
  phone: string
  name: string
  head_pic: string
  create_time: string
  /** The current company. */
  company_id?: number
}

export const users = collection<User>('users', () => [])

/** One for each sign-in; the id is the token. */
const signIns = collection<{ id: string, user: number }>('sign-ins')

export const userOfToken = (token: string | null) => users.get(token && signIns.get(token)?.user)

export function signIn(phone: string) {
  const user = users.find(one => one.phone === phone)
    ?? users.add({ phone, name: `用户${phone.slice(-4)}`, head_pic: '', create_time: moment() })
  return { user, token: String(signIns.add({ id: randomUUID(), user: user.id }).id) }
}
