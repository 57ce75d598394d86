import { personName } from '../../names'
import { Random } from '../../random'
import type { User } from './users'

/** The name and the number on a user's identity card. */
export function identityOf({ phone, name }: Pick<User, 'phone' | 'name'>) {
  const random = new Random(`identity of ${phone}`)
  const birthday = `${random.whole(1965, 1999)}0${random.whole(1, 9)}${random.whole(10, 28)}`
  return {
    name: /^用户\d/.test(name) ? personName(random) : name,
    // No district has the code 999901, so the number belongs to nobody.
    idNumber: `999901${birthday}${random.digits(3)}X`,
  }
}
