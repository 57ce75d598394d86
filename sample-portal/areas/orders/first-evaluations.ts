import { companies } from '../accounts/companies'
import { bills, orderOf } from './detail-bills'
import type { Bill } from './detail-bills'
import type { OwnEvaluation } from './records'
import { goods } from '../coal/goods'
import type { Goods } from '../coal/goods'
import { now } from '../../records'
import { Random } from '../../random'

const praise = [
  '煤块均匀，火力旺，客户反馈很好，已经第三次拉了。',
  '装车快，过磅准，司机说不用排队，当天就到了。',
  '热值和化验单对得上，灰分低，烧完渣少。',
  '盯装师傅很负责，装车视频每车都发，放心。',
  '价格比当地便宜，运费算下来也划算，下次继续合作。',
  '粉率很低，到场筛了一下基本没有碎煤。',
  '第一次在平台买煤，客服全程跟着，比想象的省心。',
  '给供暖站用的，试烧两天，出温稳定，老板满意。',
  '磅差在正常范围内，卖家主动联系确认，服务到位。',
  '水分控制得好，冬天没有冻车，卸货顺利。',
]

const blame = [
  '煤质可以，就是装车排队等了五个小时。',
  '有一车碎煤偏多，联系卖家后补了差价。',
  '比化验单低了一百多大卡，希望下次稳定一些。',
]

const praiseOfThings = [
  '和图片一样，质量不错，下次还来。',
  '发货快，包装结实，到手没有破损。',
  '用着很顺手，推荐给了同行。',
]

const empty = ['好', '不错', '可以', '还行', '一般']

interface Judged { goods_id: number; product_type?: string; mine_factory_id?: OwnEvaluation['mine_factory_id'] }

/** Most buyers are satisfied and say why; some write only a word. */
function judge(random: Random, { goods_id, product_type }: Judged) {
  const isCoal = product_type !== '地图' && product_type !== '其他商品'
  const folded = random.chance(0.12)
  const isContent = random.chance(0.86) || !isCoal
  const pictures = folded || !isCoal || random.chance(0.55) ? [] : random.some(['truck', 'hand', 'yard', 'stove'], random.whole(1, 4))
  return {
    goods_quality_degree: isContent ? random.whole(4, 5) : random.whole(2, 4),
    service_attitude_degree: random.whole(isContent ? 4 : 3, 5),
    description_degree: random.whole(isContent ? 4 : 3, 5),
    evaluate_comment: folded ? random.pick(empty) : random.pick(!isCoal ? praiseOfThings : isContent ? praise : blame),
    evaluation_images: pictures.map(name => `${name}/buyer-${goods_id}-${random.digits(4)}.jpg`).join(','),
    evaluation_video: !folded && random.chance(0.08) ? `video/${random.pick(['yard', 'fire'])}/buyer-${random.digits(4)}.mp4` : '',
    folded,
  }
}

/** The data of a load that its evaluation contains. */
export function subjectOf(bill: Bill) {
  const { id, goods_id, goods_name, product_type, mine_factory_id, seller_org_id, buyer_org, buyer_org_id } = orderOf(bill)
  return { goods_detailed_order_id: bill.id, goods_order_id: id, goods_id, goods_show_name: goods_name, product_type, mine_factory_id, seller_org_id, buyer_org, buyer_org_id }
}

/** An evaluation of a purchase that isn't among the sample orders, so it has no bill. */
function evaluationWithoutBill(one: Goods, id: number): OwnEvaluation {
  const random = new Random(`evaluation ${id}`)
  const buyer = companies.get(random.whole(2011, 2040))!
  return {
    id,
    ...judge(random, { goods_id: one.id, product_type: one.product_type }),
    goods_detailed_order_id: 0,
    goods_id: one.id,
    goods_show_name: one.goods_show_name,
    product_type: one.product_type,
    mine_factory_id: one.mine_factory_id,
    seller_org_id: one.seller_id,
    buyer_org: buyer.company_name,
    buyer_org_id: buyer.id,
    buyer_id: buyer.owner_id,
    create_time: now().getTime() - random.whole(1, 200 * 24) * 3_600_000,
  }
}

function evaluationOf(bill: Bill): OwnEvaluation {
  const random = new Random(`evaluation of ${bill.id}`)
  const subject = subjectOf(bill)
  const words = random.chance(0.3)
    ? { evaluate_comment: '', evaluation_images: '', evaluation_video: '', goods_quality_degree: 5, service_attitude_degree: 5, description_degree: 5, folded: false }
    : judge(random, subject)
  return { id: bill.id, ...words, ...subject, buyer_id: orderOf(bill).buyer_user_id, create_time: bill.evaluate_time! }
}

const countFor = ({ id, sales_count }: Goods) =>
  new Random(`evaluations of ${id}`).whole(1, Math.min(12, 2 + Math.floor(sales_count / 120)))

/** Evaluations by other companies, and those of the sample orders. */
export const firstEvaluations = (): OwnEvaluation[] => [
  ...goods.where(one => one.sales_count > 60).flatMap(one => Array.from({ length: countFor(one) }, (_, i) => evaluationWithoutBill(one, one.id * 100 + i))),
  ...bills.where(bill => bill.evaluate_time !== undefined).map(evaluationOf),
]
