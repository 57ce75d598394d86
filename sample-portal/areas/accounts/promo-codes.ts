import { answer, get, refuse } from '../../portal'
import { Random } from '../../random'
import { collection } from '../../records'

/** Each user's own code, and the code of somebody else that the user has entered. The ids are those of the users. */
const codes = collection<{ id: number; promo_code: string }>('promotion codes')
const entered = collection<{ id: number; promo_code: string }>('promotion codes entered')

function codeOf(userId: number) {
  return codes.get(userId) ?? codes.add({ id: userId, promo_code: new Random(`code ${userId}`).digits(6).replace(/^0/, '8') })
}

/** The signed-in user's code, whatever id the request contains. */
get('/buyer_user_promo_code/get_or_add_code', ({ user }) => answer(codeOf(user.id)))

get('/buy/get_BuyUserPromoRecord', ({ user }) => {
  const found = entered.get(user.id)
  return answer(found ? [found] : [])
})

get('/buy/add_BuyUserPromoRecord', ({ user, query }) => {
  const promo_code = String(query.promo_code)
  if (entered.get(user.id))
    return refuse('您已填写过专属下载码')
  if (codeOf(user.id).promo_code === promo_code)
    return refuse('不能填写自己的专属下载码')
  // Users 1011 to 1040 have codes from the start.
  const owner = codes.find(one => one.promo_code === promo_code) ?? Array.from({ length: 30 }, (_, i) => codeOf(1011 + i)).find(one => one.promo_code === promo_code)
  if (!owner)
    return refuse('专属下载码不存在')
  entered.add({ id: user.id, promo_code })
  return answer(null, '填写成功')
})
