import { control } from '../../control'
import { answer, get, post, refuse } from '../../portal'
import { collection } from '../../records'
import { extendMembership } from './memberships'
import { users } from '../accounts/users'

/** Printed cards with a code. The first user who redeems a card gets a membership. */
const giftCards = collection<{ id: string; days: number; user_id?: number }>('gift-cards', () => [
  { id: 'KV2026-0001', days: 30 },
  { id: 'KV2026-0002', days: 365 },
  { id: 'KV2026-0003', days: 30, user_id: 1002 },
])

function problemOf(card?: { user_id?: number }) {
  if (!card)
    return '礼品卡无效,没有找到这张礼品卡，请核对二维码'
  return card.user_id && '礼品卡已被领取,每张礼品卡只能领取一次'
}

/** The message is a title and a description, separated by a comma. */
get('/gift_card/select_gift_card_details', ({ query }) => {
  const card = giftCards.get(query.id)
  const problem = problemOf(card)
  return problem ? refuse(problem) : answer({ id: card!.id }, `${card!.days}天报价会员,领取后即可查看全部煤矿报价`)
})

post('/gift_card/receive_gift_card', ({ body, user }) => {
  const card = giftCards.get(body.id)
  const problem = problemOf(card)
  if (problem)
    return refuse(problem)
  card!.user_id = user.id
  extendMembership(user, card!.days)
  return answer(null, '领取成功')
})

control('礼品卡', {
  rows: () => giftCards.all(),
  title: card => `${card.id} ${card.days}天会员`,
  state: card => card.user_id ? `${users.get(card.user_id)!.name}已领取` : '未领取',
})
