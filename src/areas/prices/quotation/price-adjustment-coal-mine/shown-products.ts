import type { MineProduct } from '@/api/records/quotations'

const maxRowLength = 14
const maxPerRow = 4

/** As many products as stand in one row, and always one. */
export function productsInRow<Product extends MineProduct>(products: readonly Product[]): Product[] {
  let characters = 0
  const end = products.findIndex(({ value = '' }, place) => (characters += value.length) > maxRowLength || place === maxPerRow)
  return products.slice(0, end < 0 ? maxPerRow : Math.max(1, end))
}
