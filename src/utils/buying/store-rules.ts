import type { GoodsItem } from '@/api/records/goods'
import type { OrderType } from '@/api/records/orders'
import type { BuyerCompany } from '@/api/records/user'

type Goods = Partial<GoodsItem>
type Store = Partial<Pick<BuyerCompany, 'id' | 'main_business'>>

/** Whether the seller is a member merchant, whose goods are ordered with the platform's service package or by phone. */
export const isMemberMerchant = ({ business_model }: Goods): boolean =>
  ['商家会员', '会员商家', 'member_merchant', '担保交易', 'guaranteed_transaction'].includes(business_model ?? '')

const isPersonal = (store: Store) => store.main_business === '主营个人业务'

/** Why the current store can't buy the goods, and whether the user can switch to another store that can. */
export interface StoreProblem {
  text: string
  canSwitch: boolean
}

const create = (text: string): StoreProblem => ({ text, canSwitch: false })
const switchStore = (text: string): StoreProblem => ({ text, canSwitch: true })

/** A personal store buys 一票 (without tax), any other one 两票 (with tax). Map reports are for everybody. */
export function findStoreProblem(goods: Goods, current: Store | undefined, stores: readonly Store[]): StoreProblem | undefined {
  if (goods.product_type === '地图')
    return undefined
  if (!current?.id)
    return create('没有煤厂不可以购买商品。创建”煤厂”后可继续购买。')
  if (isPersonal(current)) {
    if (goods.settlement_mode === '一票')
      return undefined
    return stores.some(store => store.main_business === '主营企业业务')
      ? switchStore('当前煤厂类型不可购买”含税”的商品。检测到您有”企业”类型的煤厂，切换后可继续购买。是否切换煤厂？')
      : create('当前煤厂类型不可购买”含税”的商品。创建”企业”类型的煤厂后可继续购买。是否创建新的企业（煤厂）？')
  }
  if (goods.settlement_mode === '两票')
    return undefined
  return stores.some(isPersonal)
    ? switchStore('当前煤厂类型不可购买”不含税”的商品。检测到您有”个人”类型的煤厂，切换后可继续购买。是否切换煤厂？')
    : create('当前煤厂类型不可购买”不含税”的商品。创建”个人”类型的煤厂后可继续购买。是否创建新的企业（煤厂）？')
}

/** Undefined without a store. If the store doesn't fit the goods, as is possible for map reports, the goods keep their type. */
export function orderTypeFor(goods: Goods & { order_type?: OrderType }, current?: Store): OrderType | undefined {
  if (!current?.id)
    return undefined
  if (isPersonal(current))
    return goods.settlement_mode === '一票' ? 'C2C' : goods.order_type
  return goods.settlement_mode === '两票' ? 'B2B' : goods.order_type
}
