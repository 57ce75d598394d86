import { expect, it } from 'vitest'
import type { BlendingCoalSource } from '@/api/records/blending'
import { resultRows } from './detail-table'

it('tells coals with the same name apart if the response contains their keys', () => {
  const sources: BlendingCoalSource[] = [500, 620].map((price, id) => ({ id, name: '混煤', uniqueKey: `input-${id}`, price }))
  const pricesOf = (...keys: (string | undefined)[]) => resultRows(keys.map(uniqueKey => ({ coalName: '混煤', uniqueKey, percentage: '50%' })), sources).map(({ price }) => price)
  expect(pricesOf('input-1', 'input-0')).toEqual(['¥620', '¥500'])
  expect(pricesOf(undefined, 'input-7')).toEqual(['¥500', '¥500'])
  expect(resultRows([{ coalName: '别的煤', percentage: '100%' }], sources)).toMatchObject([{ name: '别的煤', ratio: '100%', price: '' }])
})
