import type { GoodsItem } from '@/api/records/goods'
import { preciseDecimal } from '@/utils/money'
import { isMissing } from '@/utils/numbers'

type Goods = Partial<GoodsItem>

export const isSlimeOrGangue = ({ product_type }: Goods) => product_type === '煤泥' || product_type === '矸石'

/** The values that buyers of coking coal compare first. Missing ones are left out, except for the caking index. */
export function readIndicators(goods: Goods): [name: string, value: number | string][] {
  if (goods.product_type !== '焦煤')
    return []
  const measured = [['挥发分', goods.volatilize_value], ['硫分', goods.sulfur_value], ['全水分', goods.moisture_value], ['灰分', goods.ash_value]] as const
  return [['粘结指数', goods.bond_value ?? '-'], ...measured.flatMap(([name, value]): [string, number][] => value ? [[name, value]] : [])]
}

/** The price per unit of heat, only for raw and powder coal. */
export const heatPrice = ({ product_type, goods_price, calorific_value }: Goods): string | undefined =>
  product_type === '原粉煤' && goods_price && calorific_value ? preciseDecimal(goods_price).div(calorific_value).toFixed(3) : undefined

const none = ' -'

/** The rows of 商品参数 below those with a link to the map. */
export function readParameters(goods: Goods): [name: string, value: string | number][] {
  const { product_type, load_fee } = goods
  const rows: [string, unknown, boolean?][] = [
    ['开采方式', goods.exploit_method],
    ['热值', goods.calorific_value ? `${goods.calorific_value}Kcal/kg ` : none, !isSlimeOrGangue(goods)],
    ['生产工艺', goods.produce_type || none, !isSlimeOrGangue(goods)],
    ['矸石种类', goods.gangue_type || none, product_type === '矸石'],
    ['高位热值', goods.higher_calorific_value || none, isSlimeOrGangue(goods)],
    ['低位热值', goods.lower_calorific_value || none, isSlimeOrGangue(goods)],
    ['装车方式', goods.load_type || none],
    ['装车费用', isMissing(load_fee) ? none : `${load_fee}元/车`],
    ['商品用途', goods.goods_purpose],
  ]
  return rows.flatMap(([name, value, isShown = true]) => isShown && value ? [[name, value as string | number]] : [])
}

/** The production states in which a mine can't sell, with their texts. */
export const productionStops: Record<string, { text: string; timeName: string }> = {
  暂时停产: { text: '煤矿暂时停产', timeName: '停产时间' },
  检修: { text: '煤矿检修中', timeName: '检修时间' },
  倒采面: { text: '煤矿倒采面', timeName: '倒采面时间' },
}

export interface Seller { name: string; icon?: string; tag: string }

/** The seller to show. Goods that the platform itself sells have none. */
export function readSeller({ goods_type, sellerCompany, seller_name }: Goods): Seller | undefined {
  const managed = sellerCompany?.sellerCompanyManage
  const name = managed?.seller_name || sellerCompany?.seller_name || sellerCompany?.name || seller_name
  if (goods_type === '自营商家' || !sellerCompany || !name)
    return undefined
  const label = managed?.seller_label || sellerCompany.seller_label
  return {
    name,
    icon: managed?.seller_icon || sellerCompany.seller_icon,
    tag: label?.split(',')[0] || managed?.quality_assurance || sellerCompany.quality_assurance || '诚信商家',
  }
}
