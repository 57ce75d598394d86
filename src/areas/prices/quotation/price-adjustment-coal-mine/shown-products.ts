import type { MineProduct } from '@/api/records/quotations'

const longestRow = 14
const mostInRow = 4

/** As many products as stand in one row, and always one. */
export function productsInRow<Product extends MineProduct>(products: readonly Product[]): Product[] {
  let signs = 0
  const end = products.findIndex(({ value = '' }, place) => (signs += value.length) > longestRow || place === mostInRow)
  return products.slice(0, end < 0 ? mostInRow : Math.max(1, end))
}
