import type { MineProduct } from '@/api/records/quotations'

const maxRowLength = 14
const maxPerRow = 4

/** The products that fit in one row, and the first one in any case. */
export function productsInRow<Product extends MineProduct>(products: readonly Product[]): Product[] {
  let characters = 0
  const end = products.findIndex(({ value = '' }, index) => (characters += value.length) > maxRowLength || index === maxPerRow)
  return products.slice(0, end < 0 ? maxPerRow : Math.max(1, end))
}
