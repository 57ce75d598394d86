import { expect, it } from 'vitest'
import { productsInRow } from './shown-products'

it.each([
  [[6, 6, 5], 2],
  [[20, 1], 1],
  [[2, 2, 2, 2, 2, 2], 4],
  [[7, 7], 2],
  [[], 0],
])('of products with names of %s characters, %s fit in the row', (lengths, count) => {
  expect(productsInRow(lengths.map(length => ({ value: '块'.repeat(length) })))).toHaveLength(count)
})
