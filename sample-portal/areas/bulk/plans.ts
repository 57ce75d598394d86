import type { BulkSales, DeliveryPlan, DeliveryPlanStatus, SellerGroupData, SellerStatisticsSummary } from '@/api/records/bulk-trade'
import { day, moment } from '../../clock'
import { answer, get, pageOf, post } from '../../portal'
import type { UserCall } from '../../portal'
import { Random } from '../../random'
import { collection } from '../../records'
import { companies } from '../people/companies'
import { goods } from '../coal/goods'
import { suppliers } from '../coal/suppliers'

/** How a merchant brings a big buyer the coal of their contract. */
export const deliveryPlans = collection<DeliveryPlan & { id: number }>('delivery plans', () => {
  const seller = suppliers.get(5001)!
  const plans: [id: number, buyer: number, price_type: DeliveryPlan['price_type'], tons: number, sent: number, daysAgo: number, status: DeliveryPlanStatus][] = [
    [1, 2012, '两票', 6000, 6000, 62, '已完成'],
    [2, 2003, '两票', 3000, 3000, 35, '已完成'],
    [3, 2015, '一票', 1200, 330, 9, '进行中'],
    [4, 2003, '两票', 5000, 3630, 12, '进行中'],
    [5, 2021, '两票', 8000, 1254, 5, '进行中'],
    [6, 2018, '两票', 2400, 0, 0, '待确认'],
  ]
  return plans.map(([id, buyer, price_type, plan_amount, send_amount, daysAgo, status]) => {
    const random = new Random(`delivery plan ${id}`)
    const coal = random.among(1001, 1044, mine => goods.find(one => one.producer_id === mine && one.product_type === '原粉煤' && one.goods_state))!
    const company = companies.get(buyer)!
    const price = coal.goods_price
    return {
      id,
      plan_num: `FH${day(-daysAgo).replaceAll('-', '')}${random.digits(4)}`,
      contract_num: `HT${day(-daysAgo - 6).replaceAll('-', '')}${random.digits(4)}`,
      seller_org_id: seller.id,
      seller_org: seller.supplier_name,
      buyer_org_id: company.id,
      buyer_org: company.company_name,
      buyer_phone: company.phone,
      goods_name: coal.goods_show_name,
      price_type,
      goods_price: price,
      plan_amount,
      send_amount,
      send_number: Math.round(send_amount / 33),
      send_time: send_amount ? moment(status === '已完成' ? -60 * 24 * (daysAgo - 8) : -random.whole(20, 300)) : undefined,
      create_time: moment(-60 * 24 * daysAgo - 90),
      goods_order_settlement_type: '按实发',
      deliver_address: coal.address!,
      receive_address: company.ship_address + company.detail_address,
      freeze_amount: plan_amount * price,
      settlement_price: send_amount * price,
      seller_plan_status: status,
      buyer_plan_status: status,
    }
  })
})

const ownPlans = ({ user, company }: UserCall) =>
  deliveryPlans.where(plan => plan.seller_org_id === user.supplier_id || plan.buyer_org_id === company?.id)

post('/bulk_purchase_plan/get_bulk_purchase_plan_page', call => pageOf(ownPlans(call), call.body))

const soldBy = ({ user }: UserCall, { price_type }: Partial<BulkSales>) =>
  deliveryPlans.where(plan => plan.seller_org_id === user.supplier_id && (!price_type || plan.price_type === price_type))

post('/bulk_contract/get_group_data', (call) => {
  const running = soldBy(call, call.body).filter(plan => plan.seller_plan_status === '进行中')
  const different = (field: 'contract_num' | 'buyer_org_id') => new Set(running.map(plan => plan[field])).size
  return answer({ contract_number: different('contract_num'), plan_number: running.length, buyer_number: different('buyer_org_id') } satisfies SellerGroupData)
})

get('/bulk_business_statistics/get_seller_statistics_summary', (call) => {
  const sum = (field: 'send_amount' | 'send_number' | 'settlement_price') => soldBy(call, call.query).reduce((total, plan) => total + plan[field], 0)
  return answer({ send_amount: sum('send_amount'), send_number: sum('send_number'), settlement_price: sum('settlement_price') } satisfies SellerStatisticsSummary)
})
