import { expect, it } from 'vitest'
import { decodeQueryValues } from './url'

it('decodes what can be decoded', () => {
  expect(decodeQueryValues({ a: '%E7%85%A4%26', b: '50%', c: null, d: 5 })).toEqual({ a: '煤&', b: '50%', c: null, d: '5' })
})
