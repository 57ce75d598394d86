import { Random } from '../../random'
import { collection } from '../../records'
import { coalYards } from '../coal/mines'
import type { CoalSource } from '../coal/mines'
import { powderSizes, seedSizes } from '../coal/dictionaries'
import { product, products } from '../coal/products'
import type { CoalKind, Product } from '../coal/products'

/** The platform's own coal park, as the boards call it. */
export const parkName = 'Brenvik园区(Pellafor)'

/** The yards that have moved into the park. */
const yards = (): CoalSource[] => coalYards.where(({ region, coking }) => region === '内蒙' && !coking)

const sizes: [CoalKind, readonly string[]][] = [
  ['块煤', ['大块', '中块', '大八零', '六零块', '四九块']],
  ['籽煤', seedSizes],
  ['原粉煤', powderSizes],
]

const coalsOf = ({ id }: CoalSource): [CoalKind, string][] => {
  const random = new Random(`park coals of ${id}`)
  return sizes.flatMap(([kind, all]) => random.some(all, random.whole(1, 3)).map((size): [CoalKind, string] => [kind, size]))
}

/** What is made ready in the park: a yard's number and two more digits. */
export const parkProducts = collection<Product>('park products', () => yards().flatMap(yard => coalsOf(yard).map(([kind, size], i) => {
  const coal = product(yard.id * 100 + i, yard, kind, size)
  return Object.defineProperty(coal, 'hot', { value: new Random(`hot ${coal.id}`).chance(0.15), enumerable: true })
})))

export const quotedProduct = (id: unknown) => products.get(id) ?? parkProducts.get(id)
