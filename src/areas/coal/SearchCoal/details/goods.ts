import { anyOf } from '@/api/query'
import type { CoalSourceEntity } from '@/api/records/coal-sources'
import type { GoodsItem } from '@/api/records/goods'
import type { FilterEntry } from '@/api/types'

interface SourceQuery { coaltype?: string; id?: string; producer_id?: string }

/** The filter for the goods of a source. Undefined if the source can't be identified: an empty filter would find all goods. */
export function goodsFilter({ coaltype, id, producer_id }: SourceQuery, source: CoalSourceEntity): FilterEntry[] | undefined {
  const onSale = (...origins: FilterEntry[]) => [...anyOf('1', origins), { field: 'goods_state', value: 1 }]
  if (coaltype === '煤矿') {
    const value = producer_id || id
    return onSale({ field: 'mine_factory_id', value }, { field: 'producer_id', value })
  }
  if (coaltype === '煤厂' || coaltype === '物流园煤厂')
    return source.mine_factory_id ? onSale({ field: 'mine_factory_id', value: source.mine_factory_id }) : undefined
  return source.short_name || producer_id
    ? onSale({ field: 'mine_factory_name', value: source.short_name }, { field: 'producer_id', value: producer_id ?? '' })
    : undefined
}

export interface ProducerGoods { name: string; goods: GoodsItem[] }

/** Groups goods by the mine or yard that prepared the coal for sale, in order of appearance. Goods without one come last. */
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
