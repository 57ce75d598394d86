import { expect, it } from 'vitest'
import { readMapMessage } from './messages'

it('accepts only messages that the app can handle', () => {
  const place = { latitude: 39.6, longitude: 109.7, name: '甲&b=1' }
  const cases: [message: unknown, accepted: unknown][] = [
    [{ type: 'locationMap', payload: place, latitude: 1, longitude: 1, name: '乙' }, { type: 'locationMap', place }],
    [{ type: 'locationMap', ...place, latitude: '39.6' }, { type: 'locationMap', place }],
    [{ type: 'locationMap', latitude: null, longitude: '1,2' }, undefined],
    [{ type: '站台', detailed_id: 7 }, { type: 'source', kind: '集运站', id: 7 }],
    [{ type: '园区' }, undefined],
    [{ type: 'navigateToGoodsDetails', id: { a: 1 } }, undefined],
    [{ type: 'toString', detailed_id: 7 }, undefined],
    ['navigateBack', undefined],
    [undefined, undefined],
  ]
  for (const [message, accepted] of cases)
    expect(readMapMessage(message)).toEqual(accepted)
})
