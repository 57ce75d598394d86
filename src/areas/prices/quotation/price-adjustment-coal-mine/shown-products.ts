import type { MineProduct } from '@/api/records/quotations'

const maxRowLength = 14
const maxPerRow = 4

/** As many products as fit in one row, but at least one. */
export function productsInRow<Product extends MineProduct>(products: readonly Product[]): Product[] {
  let characters = 0
  const end = products.findIndex(({ value = '' }, index) => (characters += value.length) > maxRowLength || index === maxPerRow)
  return products.slice(0, end < 0 ? maxPerRow : Math.max(1, end))
}
