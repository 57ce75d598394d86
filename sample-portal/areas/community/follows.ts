/*
 * Builds and stores follows between users, starting with made-up ones for user 1003 and those
 * above 1010.
 */
import { moment } from '../../clock'
import { Random } from '../../random'
import { collection } from '../../records'
import { users } from '../accounts/users'

/** One user follows another; both with the company that they had then. */
interface Follow {
  /** The ids of the two users. */
  id: string
  user_id: number
  user_company_id?: number
  attention_user_id: number
  attention_company_id?: number
  create_time: string
}

/**
 * The order of the ids gives the direction: "1003 1011" means that 1003 follows 1011, and looking
 * up the reverse shows whether it is mutual.
 */
export const follow = (user_id: number, attention_user_id: number, create_time = moment()): Follow => ({
  id: `${user_id} ${attention_user_id}`,
  user_id,
  user_company_id: users.get(user_id)?.company_id,
  attention_user_id,
  attention_company_id: users.get(attention_user_id)?.company_id,
  create_time,
})

export const follows = collection<Follow>('follows', () =>
  users.where(({ id }) => id === 1003 || id > 1010).flatMap(({ id }) => {
    const random = new Random(`follower ${id}`)
    // May contain the user, who is dropped below, so some follow one fewer.
    const others = random.some([1003, ...Array.from({ length: 30 }, (_, i) => 1011 + i)], id === 1003 ? 9 : 7)
    return others.filter(other => other !== id).map((other, i) => follow(id, other, moment(-(i + 2) * 60 * 24 * 3)))
  }))
