import { expect, it } from 'vitest'
import type { BlendingCoalSource } from '@/api/records/blending'
import { mergeSources, sortedNewestFirst } from './sources'

const coal = (id: number, more: Partial<BlendingCoalSource> = {}): BlendingCoalSource => ({ id, name: `煤${id}`, inputType: 'input', ...more })

it('identifies a coal by its kind and id, or by its name', () => {
  const merged = mergeSources(
    [coal(1, { price: 500 }), coal(2), { ...coal(0), name: '散煤' }],
    [coal(1, { price: 520 }), coal(1, { inputType: 'platform' }), { ...coal(0), name: '散煤' }],
  )
  expect(merged.map(({ id, inputType, price }) => [id, inputType, price])).toEqual([[1, 'input', 520], [2, 'input', undefined], [0, 'input', undefined], [1, 'platform', undefined]])
})

it('sorts the newest first, and coals without a time last in their original order', () => {
  const times = ['', '2024-05-01 08:00:00', 'bald', '2024-05-06 08:00:00']
  expect(sortedNewestFirst(times.map((update_time, id) => coal(id, { update_time }))).map(({ id }) => id)).toEqual([3, 1, 0, 2])
  expect(sortedNewestFirst([coal(1, { create_time: '2024-05-01 08:00:00' }), coal(2, { updateTime: '2024-05-02 08:00:00' })])[0]!.id).toBe(2)
})
