import { Random } from '../../random'
import { collection } from '../../records'
import { lumpSizes, powderSizes, seedSizes } from '../coal/dictionaries'
import { goods } from '../coal/goods'
import { coalYards } from '../coal/mines'
import { product, products } from '../coal/products'
import type { CoalKind, Product } from '../coal/products'

/** The platform's own coal park, as the boards call it. */
export const parkName = 'Brenvik园区(Pellafor)'

const sizes = Object.entries({ 块煤: lumpSizes, 籽煤: seedSizes, 原粉煤: powderSizes })
  .flatMap(([kind, all]) => all.map((size): [CoalKind, string] => [kind as CoalKind, size]))

/** What the yards in the park sell. The id is that of the yard and two more digits. */
export const parkProducts = collection<Product>('park products', () =>
  coalYards.where(({ region, coking }) => region === '内蒙' && !coking).flatMap(yard => sizes.flatMap(([kind, size], i) => {
    if (!goods.find(one => one.mine_factory_id === yard.id && one.product_type === kind && one.block_type === size))
      return []
    const coal = product(yard.id * 100 + i, yard, kind, size)
    return [Object.defineProperty(coal, 'hot', { value: new Random(`hot ${coal.id}`).chance(0.15), enumerable: true })]
  })))

export const quotedProduct = (id: unknown) => products.get(id) ?? parkProducts.get(id)
