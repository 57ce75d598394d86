import type { CoalSourceEntity } from '@/api/records/coal-sources'
import type { GoodsItem } from '@/api/records/goods'
import type { FilterEntry } from '@/api/types'

interface Wanted { coaltype?: string; id?: string; producer_id?: string }

/** Which goods come from a source. Nothing where that can't be told: an empty filter would find everybody's. */
export function goodsFilter({ coaltype, id, producer_id }: Wanted, source: CoalSourceEntity): FilterEntry[] | undefined {
  const either = (field: string, value: unknown): FilterEntry => ({ field, value, or_group: '1' })
  const onSale: FilterEntry = { field: 'goods_state', value: 1 }
  if (coaltype === '煤矿') {
    const mine = producer_id || id
    return [either('mine_factory_id', mine), either('producer_id', mine), onSale]
  }
  if (coaltype === '煤厂' || coaltype === '物流园煤厂')
    return source.mine_factory_id ? [either('mine_factory_id', source.mine_factory_id), onSale] : undefined
  return source.short_name || producer_id
    ? [either('mine_factory_name', source.short_name), either('producer_id', producer_id ?? ''), onSale]
    : undefined
}

export interface ProducerGoods { name: string; goods: GoodsItem[] }

/** By who made the coal ready for sale, in the order in which they appear; goods of nobody known come last. */
export function groupByProducer(goods: readonly GoodsItem[]): ProducerGoods[] {
  const groups = new Map<string, GoodsItem[]>()
  for (const one of goods) {
    const name = one.mine_factory_show_name || ''
    groups.set(name, [...groups.get(name) ?? [], one])
  }
  const others = groups.get('') ?? []
  groups.delete('')
  return [
    ...[...groups].map(([name, goods]) => ({ name, goods })),
    ...others.length ? [{ name: '其他商品', goods: others }] : [],
  ]
}
