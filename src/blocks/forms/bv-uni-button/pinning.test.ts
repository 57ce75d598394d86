import { expect, it } from 'vitest'
import { isPinned } from './pinning'

it.each([
  [744, 92, true],
  [752, 92, true],
  [753, 92, false],
  [724, '120rpx', true],
  [725, '120rpx', false],
  [752, 'auto', true],
  [753, 'auto', false],
  [850, '-6.5px', true],
])('a form that ends at %i of 844 px and asks for %s has its button pinned: %s', (formBottom, offset, pinned) => {
  expect(isPinned(formBottom, offset, 844)).toBe(pinned)
})
